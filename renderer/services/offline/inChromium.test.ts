import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { prepareCashDeskPages, settled } from './testPage'

// Only a real browser has broken connections, locks between pages, and a store that outlives its page.

const cashDesk = prepareCashDeskPages()

const send = (page: Page, method: string, url: string) =>
  page.evaluate(
    async ([method, url]) => {
      const { apiClient, quiet } = window.program
      const body = { amount: 100 }
      const call = {
        POST: () => apiClient.post(url, body, quiet),
        PUT: () => apiClient.put(url, body, quiet),
        DELETE: () => apiClient.delete(url, quiet),
      }
      return (await call[method as keyof typeof call]()).status
    },
    [method, url] as const,
  )

/** The answer begins, and then the connection breaks. */
function breakNextAnswer() {
  const { next } = cashDesk.desk.service
  const intercept = next.intercept.bind(next)
  next.intercept = async (path, apply) => {
    const answer = await intercept(path, apply)
    if (!path.startsWith('/api/pos')) return answer
    next.intercept = intercept
    const half = (await answer.text()).slice(0, 10)
    const body = new ReadableStream({
      start: controller => controller.enqueue(new TextEncoder().encode(half)),
      pull: controller => controller.error(new Error('broken')),
    })
    return new Response(body, answer)
  }
}

test.each([
  ['before it was sent', () => cashDesk.desk.service.next.lose('/pos')],
  ['after it was carried out', () => cashDesk.desk.service.next.drop('/pos')],
  ['in the middle of its answer', breakNextAnswer],
])('a write whose connection breaks %s is carried out once', async (_, breakConnection) => {
  const page = await cashDesk.openSignedIn()
  const writes = [
    ['POST', '/pos/send-to-kitchen'],
    ['POST', '/pos/orders/o1/pay'],
    ['POST', '/pos/tables/t1/split-pay'],
    ['PUT', '/pos/orders/o1/lines/l1/quantity'],
    ['DELETE', '/pos/orders/o1/lines/l1'],
  ] as const
  for (const [method, url] of writes) {
    breakConnection()
    expect(await send(page, method, url)).toBe(202)
    await settled(page)
  }
  expect(cashDesk.desk.book.map(({ address }) => address)).toEqual(writes.map(write => write.join(' ')))
})

const ORDERS = Array.from({ length: 50 }, (_, index) => `POST /pos/orders/o${index}/pay`)

async function queueOrders() {
  const page = await cashDesk.openSignedIn()
  cashDesk.desk.service.next.online = false
  await page.evaluate(async () => {
    for (let i = 0; i < 50; i++) await window.program.post(`/pos/orders/o${i}/pay`, {}, window.program.quiet)
  })
  await page.close()
  cashDesk.desk.service.next.online = true
}

/** The paths of all requests that arrive at the cash desk, carried out or not. */
function countArrivals() {
  const { next } = cashDesk.desk.service
  const intercept = next.intercept.bind(next)
  const arrivals: string[] = []
  next.intercept = (path, apply) => {
    if (path.startsWith('/api/pos')) arrivals.push(path)
    return intercept(path, apply)
  }
  return arrivals
}

test('a page that is closed twenty times while it sends fifty writes sends each of them once, in order', async () => {
  await queueOrders()
  for (let sent = 2; sent <= 40; sent += 2) {
    const page = await cashDesk.load()
    await page.evaluate(() => void window.program.startOfflineEngine())
    while (cashDesk.desk.book.length < sent) await new Promise(resolve => setImmediate(resolve))
    await page.close()
  }
  const last = await cashDesk.load()
  await last.evaluate(() => window.program.startOfflineEngine())
  await settled(last)
  expect(cashDesk.desk.book.map(({ address }) => address)).toEqual(ORDERS)
})

test('two pages that start together send every write once', async () => {
  await queueOrders()
  const arrivals = countArrivals()
  const pages = [await cashDesk.load(), await cashDesk.load()]
  await Promise.all(pages.map(page => page.evaluate(() => window.program.startOfflineEngine())))
  await Promise.all(pages.map(settled))
  expect(arrivals).toHaveLength(50)
  expect(cashDesk.desk.book.map(({ address }) => address)).toEqual(ORDERS)
})
