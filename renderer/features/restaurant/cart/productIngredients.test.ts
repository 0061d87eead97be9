/*
 * Tests the loading of ingredients through the real API client, with only its axios adapter
 * replaced. The adapter answers from `bulk` and `failing`, which a test sets before it loads, and
 * notes each request in `asked`. The module's memory of a refused bulk request outlives a test, so
 * the clock matters as much as the answers.
 */
import { AxiosError, type InternalAxiosRequestConfig } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/services/http/client'
import { createQueryClient } from '@/services/queryCache'
import { loadProductIngredientsMap, productIngredientsMapQuery } from './productIngredients'

const { adapter } = apiClient.defaults
let asked: string[] = []
/**
 * A returned number is the status to refuse with, anything else the body of the answer.
 */
let bulk: (ids: string[]) => unknown
/** Status of a single request, by product id. */
let failing: Partial<Record<string, number>> = {}
/**
 * Never reset: the real clock is back between tests, so only a growing offset puts each test after
 * the one before.
 */
let hours = 0

const refuse = (config: InternalAxiosRequestConfig, status: number) => {
  const response = { status, data: {}, statusText: '', headers: {}, config }
  return new AxiosError('refused', undefined, config, undefined, response)
}

beforeEach(() => {
  // Each test starts an hour later: the module remembers for ten minutes that the bulk request isn't supported.
  vi.useFakeTimers({ now: Date.now() + ++hours * 3_600_000, toFake: ['Date'] })
  asked = []
  failing = {}
  apiClient.defaults.adapter = async config => {
    const answer = (data: unknown) => ({ status: 200, data, statusText: '', headers: {}, config })
    // The last part of the path is "products" for the bulk request, otherwise the product's id.
    const [id = ''] = (config.url ?? '').split('/').slice(-1)
    asked.push(id)
    if (id === 'products') {
      const body = bulk(JSON.parse(config.data).productIds)
      if (typeof body === 'number') throw refuse(config, body)
      return answer(body)
    }
    if (failing[id]) throw refuse(config, failing[id])
    return answer({ items: [{ id: 'ceviz', name: 'Ceviz', price: 5 }] })
  }
  // Vitest runs the returned function after the test.
  return () => vi.useRealTimers()
})

afterEach(() => {
  apiClient.defaults.adapter = adapter
})

const ids = (count: number) => Array.from({ length: count }, (_, index) => `p${index}`)

test('all products are requested at once, and a product that the answer lacks has no ingredients', async () => {
  bulk = () => ({ BAL: [{ ingredientId: 'ceviz', ingredientName: 'Ceviz', isDefault: false }], other: [] })
  // The repeated id and the empty one are dropped, "BAL" is matched to "bal", and "other", which
  // nobody asked for, is left out.
  expect(await loadProductIngredientsMap(['bal', 'bal', '', 'cay'])).toEqual({
    bal: [{ id: 'ceviz', name: 'Ceviz', defaultPrice: 0, isDefault: false }],
    cay: [],
  })
  expect(asked).toEqual(['products'])
})

test.each([
  ['refuses it', 405],
  ['answers something else', []],
])('if the server %s, the other products are requested one by one, and so is the next menu', async (_, second) => {
  bulk = chunk => (chunk[0] === 'p0' ? {} : second)
  // 502 ids make a chunk of 500 and one of 2. The first gets an empty object, so p499 has no
  // ingredients; the second fails, so p500 and p501 are requested singly. The next load skips the
  // bulk request.
  const found = await loadProductIngredientsMap(ids(502))
  expect([found.p499, found.p501]).toEqual([[], [{ id: 'ceviz', name: 'Ceviz', defaultPrice: 5, isDefault: true }]])
  await loadProductIngredientsMap(['cay'])
  expect(asked).toEqual(['products', 'products', 'p500', 'p501', 'cay'])
})

// Half of the products or more must fail before the whole load does: 2 * 2 < 5 passes, 3 * 2 >= 5
// throws. A 403 would hit every product, so a single one is enough, and its own error is thrown.
test.each([
  [2, 404, undefined],
  [3, 404, 'Ürün malzemeleri çekilemedi (3/5).'],
  [1, 403, 'refused'],
])('%i of 5 products that fail with %i', async (count, status, message) => {
  bulk = () => 404
  for (const id of ids(count)) failing[id] = status
  const load = loadProductIngredientsMap(ids(5))
  if (message) await expect(load).rejects.toThrow(message)
  else expect(Object.keys(await load)).toEqual(['p2', 'p3', 'p4'])
})

test('a server in trouble is not asked for every product', async () => {
  bulk = () => 404
  failing.p0 = 503
  await expect(loadProductIngredientsMap(ids(100))).rejects.toThrow('refused')
  // One bulk request, then six workers that stop after their current product once p0 has failed.
  expect(asked.length).toBeLessThan(15)
})

test('without the bulk request an answer stays fresh for ten minutes, otherwise for one', async () => {
  const client = createQueryClient()
  const requestsAfter = async (minutes: number) => {
    vi.setSystemTime(Date.now() + minutes * 60_000)
    asked = []
    await client.fetchQuery(productIngredientsMapQuery(['bal']))
    return asked.length
  }
  bulk = () => 404
  // The second call comes nine minutes later, within the ten, and is answered from the cache.
  expect([await requestsAfter(0), await requestsAfter(9)]).toEqual([2, 0])
  bulk = () => ({ bal: [] })
  // Ten minutes after the refusal the bulk request is tried again. It succeeds, so two minutes
  // later the answer is already stale.
  expect([await requestsAfter(1), await requestsAfter(2)]).toEqual([1, 1])
})
