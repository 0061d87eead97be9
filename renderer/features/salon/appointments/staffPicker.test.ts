import { expect, test } from 'vitest'
import { buildStaffPickerList, findStaffIdOfUser } from './staffPicker'

/**
 * The employee's id and the account's id differ on purpose, so that a match by either can be told
 * apart.
 */
const staff = ['ayşe', 'can', 'ece'].map(name => ({ id: name, userId: `${name}-user`, firstName: name, lastName: '' }))
const can = { id: 'can-user', firstName: 'Can', lastName: 'Er' }
const boss = { id: 'boss', firstName: 'Selin', lastName: 'Aydın' }
/**
 * Has a staff id that isn't in the list and no name, which leads to the entry "lost:Ben".
 */
const lost = { id: 'x', staffId: 'lost' }

test.each([
  ['the owner finds all employees and themselves', { isOwner: true, user: boss }, 'ayşe can ece boss:Selin Aydın'],
  ['staff find themselves and the assigned employee', { user: can, assignedStaffId: 'ece' }, 'can ece'],
  ['an employee assigned by account id is found too', { user: can, assignedStaffId: 'ece-user' }, 'can ece'],
  ['a complete list gets no stand-ins', { user: lost, assignedStaffId: 'gone' }, ''],
  [
    'a part of a list is filled up',
    { listComplete: false, user: lost, assignedStaffId: 'gone', assignedStaffName: ' Ali ' },
    'lost:Ben gone:Ali',
  ],
  [
    'without a name there is still a word',
    { listComplete: false, user: can, assignedStaffId: 'gone' },
    'can gone:Randevu personeli',
  ],
])('%s', (_, request, expected) => {
  const choices = buildStaffPickerList({ staff, listComplete: true, isOwner: false, ...request })
  const shown = choices.map(choice => ('synthetic' in choice ? `${choice.id}:${choice.fullName}` : choice.id))
  expect(shown.join(' ')).toBe(expected)
})

test('the form starts with the user where the list has them', () => {
  expect([findStaffIdOfUser(staff, can), findStaffIdOfUser(staff, boss)]).toEqual(['can', ''])
})
