/*
 * Runs each rule against values it must let through and values it must turn down, one table row
 * per rule. The rows pin the edges, such as 0 and false counting as filled in for `required`.
 */
import { expect, test } from 'vitest'
import { validators } from './validators'

const { required, email, minLength, maxLength, min, max, phone, password } = validators

test.each([
  ['required', required(), [0, false, [], 'a'], ['  ', '', Number.NaN, null, undefined]],
  ['email', email(), ['a@b.c', '', undefined], ['a@b', 'a b@c.d', 'a@b@c.d']],
  ['minLength', minLength(6), ['123456', 5], ['12345', '']],
  ['maxLength', maxLength(3), ['abc', ''], ['abcd']],
  ['min', min(0), [0, '-1'], [-1]],
  ['max', max(100), [100, undefined], [100.5]],
  ['phone', phone(), ['0532 123 45 67', '532 123 45 67', ''], ['+90 532 123 45 67', '12345']],
  ['password', password(), ['123456'], ['12345']],
])('%s', (_name, rule, accepted, refused) => {
  // What survives the filter got the wrong verdict, so a failing run shows the offending values.
  expect(accepted.filter(value => !rule.validate(value, {}))).toEqual([])
  expect(refused.filter(value => rule.validate(value, {}))).toEqual([])
})
