import { expect, test } from 'vitest'
import { pageNumberItems, pageSizeOptions } from './paging'

test.each([
  [0, {}, [20]],
  [3, {}, [3]],
  [37, {}, [5, 10, 20, 37]],
  [50, {}, [5, 10, 20, 50]],
  [600, {}, [5, 10, 20, 50, 100, 200, 500, 600]],
  [250, { most: 100, current: 20 }, [5, 10, 20, 50, 100]],
  [12, { most: 100, current: 20 }, [5, 10, 12, 20]],
])('%i rows with %o', (total, options, sizes) => expect(pageSizeOptions(total, options)).toEqual(sizes))

test.each([
  [1, 8, '1 2 ... 8'],
  [4, 8, '1 ... 3 4 5 ... 8'],
  [8, 8, '1 ... 7 8'],
  [2, 9, '1 2 3 ... 9'],
  [8, 10, '1 ... 7 8 9 10'],
  [3, 7, '1 2 3 4 5 6 7'],
])('page %i of %i', (page, pages, items) => expect(pageNumberItems(page, pages).join(' ')).toBe(items))

test.each([
  [1, 5, '1 2 3 ... 5'],
  [3, 5, '1 2 3 4 5'],
  [5, 10, '1 ... 3 4 5 6 7 ... 10'],
])('page %i of %i with two neighbours', (page, pages, items) =>
  expect(pageNumberItems(page, pages, { reach: 2, wholeUpTo: 4 }).join(' ')).toBe(items),
)
