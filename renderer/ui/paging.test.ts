/*
 * Fixes the exact page sizes, size labels and page numbers that a pager offers.
 */
import { expect, test } from 'vitest'
import { pageNumberItems, pageSizeLabel, pageSizeOptions } from './paging'

test.each([
  [0, [20]],
  [3, [3]],
  [37, [5, 10, 20, 37]],
  [50, [5, 10, 20, 50]],
  [600, [5, 10, 20, 50, 100, 200, 500, 600]],
])('a list of %i rows offers the page sizes %j', (total, sizes) => {
  expect(pageSizeOptions(total)).toEqual(sizes)
})

test('only a total that is no standard size is called "all"', () => {
  expect([pageSizeLabel(7, 7), pageSizeLabel(50, 50), pageSizeLabel(5, 7)]).toEqual(['Tümü (7)', '50', '5'])
})

// From 8 pages on, only the first, the last and the current page with its neighbours appear. Page
// 4 of 8 gives 1, 3 4 5 and 8, with dots even where only page 2 is missing.
test.each([
  [3, 7, '1 2 3 4 5 6 7'],
  [1, 8, '1 2 ... 8'],
  [4, 8, '1 ... 3 4 5 ... 8'],
  [5, 10, '1 ... 4 5 6 ... 10'],
  [8, 10, '1 ... 7 8 9 10'],
  [10, 10, '1 ... 9 10'],
])('page %i of %i shows %s', (current, total, items) => {
  expect(pageNumberItems(current, total).join(' ')).toBe(items)
})
