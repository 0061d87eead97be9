/*
 * Runs the service behind a real local server and checks it from the client's side, over the
 * SignalR hub and over HTTP; each test gets its own server, but they share one service.
 */
import { HubConnectionBuilder, LogLevel } from '@microsoft/signalr'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { listen } from './loopback'
import { HUB_PATH } from './routing'
import { createService } from './service'

const service = createService()
let server: Awaited<ReturnType<typeof listen>>
beforeEach(async () => {
  server = await listen(service)
})
afterEach(() => server.close())

test('a page gets the events of its own business, and of a group once it joined', async () => {
  const { restaurant, salon, people } = service.demo
  const { token } = service.sessions.start(people.owner, restaurant)
  const hub = new HubConnectionBuilder()
    .withUrl(server.url + HUB_PATH, { accessTokenFactory: () => token })
    .configureLogging(LogLevel.Warning)
    .build()
  const heard: unknown[] = []
  const hear = (payload: unknown) => {
    heard.push(payload)
  }
  hub.on('RestoAlert', hear)
  hub.on('WhatsAppMessageReceived', hear)
  await hub.start()

  // Not kept for later: a push before the join is lost to this client.
  service.push('WhatsAppMessageReceived', 'too early', restaurant)
  await hub.invoke('JoinWhatsAppGroup')
  service.push('RestoAlert', 'of another business', salon)
  service.push('RestoAlert', { type: 'waiter_call' }, restaurant)
  service.push('WhatsAppMessageReceived', 'hello', restaurant)
  // Events arrive after `push` returns, hence the polling. An event let through wrongly would
  // stand in the list before `hello` and fail the comparison.
  await expect.poll(() => heard).toEqual([{ type: 'waiter_call' }, 'hello'])
  await hub.stop()
})

test('a dropped connection gives no answer at all', async () => {
  service.next.lose('/auth')
  await expect(fetch(`${server.url}/api/auth/my-module-permissions`)).rejects.toThrow('fetch failed')
  // Only that one connection is cut; the server goes on answering.
  expect((await fetch(`${server.url}/health`)).ok).toBe(true)
})
