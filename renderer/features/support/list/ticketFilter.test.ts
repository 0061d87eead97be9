/*
 * Pins down how a filter becomes an API query, when it counts as active, and how assignee names
 * are collected and offered. Each filter case changes a few fields of `NO_FILTER` and lays the
 * expected differences over the usual query.
 */
import { expect, test } from 'vitest'
import { addAssignees, assigneeOptions, isFiltering, NO_FILTER, toTicketQuery } from './ticketFilter'

const page = { pageNumber: 2, pageSize: 20 }
const usual = { sortBy: 'lastMessageAt', sortDir: 'desc', page: 2, pageSize: 20 }

// The date case needs a local time zone of UTC+3: there 1 March begins at 21:00 UTC on 29 February
// and ends a millisecond before 21:00 UTC on 1 March.
test.each([
  [{}, {}, false],
  [{ statuses: [0, 4] }, { status: '0,4' }, true],
  [{ priority: '0' }, { priority: '0' }, true],
  [{ searchInDescription: true }, { searchInDescription: true }, true],
  [{ sort: 'status:asc' }, { sortBy: 'status', sortDir: 'asc' }, false],
  [
    { startDate: '2024-03-01', endDate: '2024-03-01' },
    { dateFrom: '2024-02-29T21:00:00.000Z', dateTo: '2024-03-01T20:59:59.999Z' },
    true,
  ],
])('the filter %o asks for %o', (change, expected, isActive) => {
  const filter = { ...NO_FILTER, ...change }
  // `toEqual` ignores properties that are `undefined`, which is how `toTicketQuery` leaves a
  // filter out.
  expect(toTicketQuery({ ...filter, ...page })).toEqual({ ...usual, ...expected })
  expect(isFiltering(filter, '  ')).toBe(isActive)
})

test('the assignees are the signed-in user, then each colleague once under the first name seen', () => {
  const row = (assignedToUserId: string | null, assignedToName: string) => ({ assignedToUserId, assignedToName })
  const rows = [row('e', 'Elif'), row('m', 'Murat'), row(null, ''), row('e', 'Elif Korkmaz')]
  const known = addAssignees(new Map(), rows)
  // `toBe` compares identity: rows without a new assignee must return the very same map.
  expect(addAssignees(known, rows)).toBe(known)
  const labels = (user: Parameters<typeof assigneeOptions>[1]) => assigneeOptions(known, user).map(({ label }) => label)
  expect(labels({ id: 'm', firstName: 'Murat', lastName: 'Şahin', email: '' })).toEqual([
    'Bana Atanan (Murat Şahin)',
    'Elif',
  ])
  expect(labels({ id: 'x', firstName: '', lastName: '', email: '' })).toEqual(['Bana Atanan', 'Elif', 'Murat'])
})
