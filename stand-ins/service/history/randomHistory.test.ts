/*
 * Runs five random histories of 500 steps over a connection that loses answers, and expects the
 * server's books to match the notes.
 */
import { expect, test } from 'vitest'
import { createService } from '../service'
import { clientOf } from '../testClient'
import type { Api } from './books'
import { findFault, HAPPENINGS } from './randomHistory'

/** Every seventh answer to a write gets lost: the client then repeats the write under the same idempotency key. */
function clientOnBadLine(): Api {
  const service = createService()
  const client = clientOf(service, service.demo.people.owner)
  let writes = 0
  const write = (method: 'post' | 'put') => (path: string, body: object) => {
    // Made once per write, outside `send`, so that the repetition carries the same key and isn't
    // booked twice.
    const headers = { 'X-Idempotency-Key': String(++writes) }
    if (writes % 7 === 0) service.next.drop()
    const send = () => client[method](path, body, { headers })
    return send().catch(send)
  }
  return { get: client.get, post: write('post'), put: write('put') }
}

test('tills, accounts, shelves, day-end and income agree after any 500 sales, payments, returns and cancellations', async () => {
  const happened = new Set<string>()
  for (let seed = 1; seed <= 5; seed++) {
    const { steps, fault } = await findFault(clientOnBadLine, seed, 500)
    expect(fault).toBeUndefined()
    for (const step of steps) happened.add(step)
  }
  // Refused steps have "(refused)" in their names, so each happening must have succeeded at least
  // once.
  expect(Object.keys(HAPPENINGS).filter(name => !happened.has(name))).toEqual([])
}, 120_000)
