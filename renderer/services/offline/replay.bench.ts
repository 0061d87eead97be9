/*
 * Measures whether replaying one queued write gets slower as the queue grows. Writes are posted
 * while the service is offline; once it is online, a wrapper around `intercept` notes when each
 * POS request arrives. The test compares the median gaps of a short and a long queue.
 */
import { expect, test } from 'vitest'
import { prepareCashDeskPages, settled } from './testPage'

const cashDesk = prepareCashDeskPages()

/** Median milliseconds from one sent write to the next, while about `waiting` writes are queued. */
async function replayTime(waiting: number) {
  const { service } = cashDesk.desk
  const page = await cashDesk.openSignedIn()
  service.next.online = false
  await page.evaluate(async count => {
    for (let i = 0; i < count; i++) await window.program.post(`/pos/orders/o${i}/pay`, {}, window.program.quiet)
  }, waiting)

  const arrivals: number[] = []
  const intercept = service.next.intercept.bind(service.next)
  service.next.intercept = (path, apply) => {
    if (path.startsWith('/api/pos')) arrivals.push(performance.now())
    return intercept(path, apply)
  }
  service.next.online = true
  await settled(page)
  // Ten arrivals give nine gaps, `arrivals[index]` being the one before `at`. Index 4 of the
  // sorted gaps is their median.
  const gaps = arrivals.slice(1, 10).map((at, index) => at - (arrivals[index] ?? at))
  return gaps.sort((one, other) => one - other)[4] ?? 0
}

test('a queued write takes at most twice as long while 200 are waiting as while 10 are', async () => {
  const [few, many] = [await replayTime(10), await replayTime(200)]
  console.table({ 'replay of one write, ms': { '10 waiting': few.toFixed(1), '200 waiting': many.toFixed(1) } })
  expect(many).toBeLessThan(2 * few)
}, 120_000)
