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
  ['until the total is reached', [1000, 1000, 400], 2400, 3, 2400, true],
  ['until an empty page', [1000, 0], 5000, 2, 1000, true],
  ['only once without a total', [1000, 1000], undefined, 1, 1000, false],
])('all pages are read %s', async (_, sizes, totalCount, requests, records, complete) => {
  const asked: number[] = []
  const all = await fetchAllPages(async page => {
    asked.push(page)
    // Each page repeats the last record of the one before.
    return { items: numbered((page - 1) * 1000, sizes[page - 1] ?? 0), totalCount } as {
      items: typeof rows
      totalCount: number
    }
  })
  expect([asked.length, all.items.length, all.complete]).toEqual([requests, records, complete])
})
