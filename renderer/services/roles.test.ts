/*
 * Feeds roles in many forms to the parser and to the helpers built on it, where an unreadable role
 * must end as null, no owner and the ordinary home page.
 */
import { expect, test } from 'vitest'
import { callCenterBasePath, homePathForRole, isOwnerUser, parseUserRole } from './roles'

// '07' counts as digits, but the list of numbers ends at 6.
test.each([
  [6, 'CallCenterAgent'],
  [' 6 ', 'CallCenterAgent'],
  ['CALL_CENTER_AGENT', 'CallCenterAgent'],
  ['Owner', 'SalonOwner'],
  ['SalonOwner', 'SalonOwner'],
  ['07', null],
  [2.5, null],
  [0, null],
  ['Call Center Agent', null],
  ['  ', null],
  [undefined, null],
])('role %j reads as %s', (sent, role) => {
  expect(parseUserRole(sent)).toBe(role)
})

test('a role counts in every form in which it was stored', () => {
  expect(isOwnerUser({ role: 2 })).toBe(true)
  expect(isOwnerUser(null)).toBe(false)
  expect(homePathForRole('callcenteragent')).toBe('/call-center')
  expect(homePathForRole('nobody')).toBe('/dashboard')
})

// '/call-centers' merely begins like the agents' path, so it must not match.
test.each([
  ['/call-center', '/call-center'],
  ['/call-center/callbacks', '/call-center'],
  ['/call-centers', '/admin/call-center'],
  ['/admin/call-center/notes', '/admin/call-center'],
  [undefined, '/admin/call-center'],
])('at %s the call centre lies under %s', (path, base) => expect(callCenterBasePath(path)).toBe(base))
