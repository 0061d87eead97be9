import { beforeEach, expect, test, vi } from 'vitest'
import {
  beginKitchenSend,
  isKitchenSendInFlight,
  rememberKitchenSend,
  trackKitchenSend,
  wasSentFromHere,
} from './kitchenSends'

vi.useFakeTimers({ toFake: ['performance'] })
const after = (seconds: number) => vi.advanceTimersByTime(seconds * 1000)
beforeEach(() => void after(60 * 60))

test('a send counts until a little after its end, also when it fails', async () => {
  await expect(trackKitchenSend(() => Promise.reject(new Error('lost')), String)).rejects.toThrow('lost')
  after(9)
  expect(isKitchenSendInFlight()).toBe(true)
  after(1)
  expect(isKitchenSendInFlight()).toBe(false)
  beginKitchenSend()
  after(24)
  expect(isKitchenSendInFlight()).toBe(true)
  after(1)
  expect(isKitchenSendInFlight()).toBe(false)
})

test('a send that may go on at the server counts for a minute, which another one does not prolong', () => {
  beginKitchenSend()(60_000)
  after(30)
  const finish = beginKitchenSend()
  finish(60_000)
  finish()
  after(29)
  expect(isKitchenSendInFlight()).toBe(true)
  after(1)
  expect(isKitchenSendInFlight()).toBe(false)
})

test('the last 200 orders of ten minutes are known, however their number is written', async () => {
  await trackKitchenSend(
    async () => ({ id: 'ABC' }),
    ({ id }) => id,
  )
  expect([wasSentFromHere(' abc '), wasSentFromHere(''), wasSentFromHere(undefined)]).toEqual([true, false, false])
  for (let i = 0; i < 200; i++) rememberKitchenSend(`o${i}`)
  expect([wasSentFromHere('abc'), wasSentFromHere('o0')]).toEqual([false, true])
  after(600)
  expect(wasSentFromHere('o199')).toBe(false)
})
