import { describe, expect, test } from 'vitest'
import {
  normalizeDecimalString,
  parseDecimalInput,
  parseKurusAmount,
  parsePositiveAmount,
  typeAmount,
} from './typedAmounts'

test.each([
  ['1.234,56', '1234.56'],
  ['1,234.56', '1234.56'],
  ['12,5', '12.5'],
  ['1.234', '1.23'],
  ['1.234.567', '1234567'],
  ['1,234,567', '1234567'],
  ['1.23.456', '1.23'],
  ['1234.567.890', '1234.56'],
  ['01.000.000', '1.00'],
  ['12,', '12.'],
  [',5', '0.5'],
  ['1 234,5', '1234.5'],
  ['1\u00A0234,5 ₺', '1234.5'],
  ['-5', '5'],
  ['007', '7'],
  ['abc', ''],
  [null, ''],
])('%s becomes %s', (typed, text) => expect(normalizeDecimalString(typed)).toBe(text))

test('without decimals the point goes too', () => expect(normalizeDecimalString('12,5', 0)).toBe('12'))

const typeKeys = (keys: string) =>
  [...keys].reduce((field, key) => typeAmount(field, field.text + key), { keys: '', text: '' })

describe('an amount field keeps every digit', () => {
  test.each([
    ['1.234,50', '1234.50'],
    ['1234.50', '1234.50'],
    ['1,234.50', '1234.50'],
    ['1.234.567', '1234567'],
    ['.5', '0.5'],
  ])('%s typed key by key, and pasted', (keys, text) => {
    expect(typeKeys(keys).text).toBe(text)
    expect(typeAmount({ keys: '', text: '' }, keys).text).toBe(text)
  })

  test('after a deletion it goes on from what it shows', () => {
    const field = typeKeys('1.234')
    expect(field.text).toBe('1.23')
    const shorter = typeAmount(field, '1.2')
    expect(shorter.text).toBe('1.2')
    expect(typeAmount(shorter, '1.25').text).toBe('1.25')
  })
})

test.each([
  ['1.234.567', 1234567],
  ['12,349', 12.34],
  ['5.', 5],
  ['.', null],
  ['', null],
  [undefined, null],
  [0.285, 0.28],
])('%s reads as %s', (typed, amount) => expect(parseDecimalInput(typed)).toBe(amount))

test('zero is no positive amount', () => expect(parsePositiveAmount('0,00')).toBeNull())

describe('payouts and fees', () => {
  test.each([
    ['1.234,56', 123456],
    ['1 234,56', 123456],
    ['1234.5', 123450],
    ['1.234', 123400],
    ['12.34', 1234],
    ['5,', 500],
    ['.5', 50],
    ['150tl', 15000],
    ['₺ 150', 15000],
    ['+0000000000001', 100],
  ])('%s is %i kuruş', (typed, kurus) => expect(parseKurusAmount(typed)).toEqual({ ok: true, kurus }))

  test.each([
    [' ', 'Tutar girin.'],
    ['-5', 'Tutar negatif olamaz.'],
    ['5.', 'Tutar biçimi geçersiz.'],
    ['1.23,45', 'Tutar biçimi geçersiz.'],
    ['1.234.56', 'Tutar biçimi geçersiz.'],
    ['1,2,3', 'Tutar biçimi geçersiz.'],
    ['TL150', 'Tutar yalnız rakam içermeli.'],
    ['1,234.56', 'Tutar yalnız rakam içermeli.'],
    ['0,001', 'En fazla 2 ondalık hane girilebilir.'],
    ['1234567890123', 'Tutar çok büyük.'],
  ])('%s is refused', (typed, error) => expect(parseKurusAmount(typed)).toEqual({ ok: false, error }))

  test('corrections may be negative', () =>
    expect(parseKurusAmount('-5', { allowNegative: true })).toEqual({ ok: true, kurus: -500 }))
})
