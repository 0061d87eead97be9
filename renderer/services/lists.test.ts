import { expect, test } from 'vitest'
import { fetchAllPages, normalizeListResponse, normalizePagedList } from './lists'

const rows = [{ id: 'a' }, { id: 'b' }]

test.each([
  ['a bare list', rows, 2],
  ['a page', { items: rows, totalCount: 12.7 }, 12],
  ['a wrapped list', { value: rows }, 2],
  ['a wrapped page', { value: { items: rows, totalCount: 9 } }, 9],
  ['a page that also has a value', { items: rows, value: [] }, null],
  ['a list under its own name', { value: { products: rows, totalCount: 4 } }, 4],
  ['a nested list', { data: { items: rows } }, null],
  ['a page with a useless total', { items: rows, totalCount: -1 }, null],
])('%s is read', (_, body, totalCount) => {
  expect(normalizeListResponse(body as typeof rows)).toEqual({ items: rows, totalCount })
})

test('empty rows are left out, and not counted where the answer gives no total', () => {
  const sent = [null, ...rows, undefined] as typeof rows
  expect(normalizeListResponse(sent)).toEqual({ items: rows, totalCount: 2 })
  expect(normalizePagedList({ items: sent, totalCount: 9 })).toMatchObject({ items: rows, totalCount: 9 })
})

test.each([[null], ['<html>'], [{}], [{ value: null }]])('%j is an empty list', body => {
  expect(normalizeListResponse(body as never).items).toEqual([])
})

test('a page without page count gets one from its total', () => {
  expect(normalizePagedList({ items: rows, totalCount: 41, page: 3 } as never)).toMatchObject({
    pageNumber: 3,
    totalPages: 3,
    hasPreviousPage: true,
    hasNextPage: false,
  })
  expect(normalizePagedList([])).toMatchObject({ totalPages: 1, hasNextPage: false })
})

const numbered = (from: number, count: number) => Array.from({ length: count }, (_, i) => ({ id: `${from + i}` }))

test.each([
  ['until the total is reached', [1000, 1000, 400], 2400, '1 23', 2400, true],
  ['four at a time', Array(9).fill(1000), 9000, '1 2345 6789', 9000, true],
  ['until an empty one', [1000], 9000, '1 2345', 1000, true],
  ['and one more after a short one', [1000, 999, 1], 2000, '1 2 3', 2000, true],
  ['only once without a total', [1000, 1000], undefined, '1', 1000, false],
])('all pages are read %s', async (_, sizes, totalCount, requests, records, complete) => {
  let asked = ''
  let open = 0
  const all = await fetchAllPages(async page => {
    asked += open++ ? page : ` ${page}`
    await Promise.resolve()
    open--
    const before = sizes.slice(0, page - 1).reduce((sum, size) => sum + size, 0)
    return { items: numbered(before, sizes[page - 1] ?? 0), totalCount } as {
      items: typeof rows
      totalCount: number
    }
  })
  expect([asked.trim(), all.items.length, all.complete]).toEqual([requests, records, complete])
})
