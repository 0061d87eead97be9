/*
 * Checks which rows a list query selects and in what order, and how a page is cut; the day cases
 * need the process to run in Istanbul's time zone, because a bare date is read as local time.
 */
import { expect, test } from 'vitest'
import { pageOf, selectRows } from './lists'

/**
 * The first two joined on 2 March in Istanbul, the third just as 3 March began. As text, the
 * balance 9 would sort above 100.
 */
const people = [
  { id: '1', name: 'İbrahim Işık', city: 'İzmir', tags: ['vip'], balance: 10, joined: '2025-03-01T21:30:00Z' },
  { id: '2', name: 'Ayşe Öztürk', city: 'Bursa', tags: ['vip', 'new'], balance: 9, joined: '2025-03-02T20:59:00Z' },
  { id: '3', name: 'Zeynep Ak', city: 'İzmir', tags: [], balance: 100, joined: '2025-03-02T21:00:00Z' },
]

test.each([
  ['', '321'],
  ['searchTerm=ibrahim', '1'],
  ['q=ozturk', '2'],
  ['city=İzmir&tags[]=vip', '1'],
  ['tags[]=vip&tags[]=new', '21'],
  ['city=&balance=100', '3'],
  // Istanbul's day begins at 21:00 UTC.
  ['fromDate=2025-03-02&toDate=2025-03-02', '21'],
  ['startDate=2025-03-02T21:00:00Z', '3'],
  ['sortBy=balance&sortDir=desc', '312'],
  ['minimum=50', '3'],
])('%s finds %s', (query, expected) => {
  const found = selectRows(people, new URLSearchParams(query), {
    search: ['name'],
    date: 'joined',
    filters: { minimum: ({ balance }, least) => balance >= Number(least) },
  })
  expect(found.map(({ id }) => id).join('')).toBe(expected)
})

test('a page of a list comes with its paging fields', () => {
  // Three items make two pages, and the second holds just the one left over.
  expect(pageOf(['a', 'b', 'c'], new URLSearchParams('pageNumber=2&pageSize=2'))).toEqual({
    items: ['c'],
    totalCount: 3,
    page: 2,
    pageNumber: 2,
    pageSize: 2,
    totalPages: 2,
    hasPreviousPage: true,
    hasNextPage: false,
  })
})
