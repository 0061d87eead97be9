import type { Page, Request, WebSocketRoute } from 'playwright-core'
import { vi } from 'vitest'
import { asksServer } from './answers'

const HUB_PING = '{"type":6}\u001e'

/** Gives a page a clock that the test turns, and keeps its connection for news alive meanwhile. */
export async function takeClock(page: Page) {
  const hubs = new Set<WebSocketRoute>()
  await page.clock.install()
  // Each page polls a little faster or slower than others, as it happens. This one keeps the usual pace.
  await page.addInitScript(() => {
    Math.random = () => 0.5
  })
  await page.routeWebSocket(/\/hub/, hub => {
    hub.connectToServer().onMessage(message => {
      hubs.add(hub)
      hub.send(message)
    })
  })
  const open = new Set<Request>()
  let asked = 0
  let files = 0
  page.on('request', request => {
    if (request.resourceType() === 'script') files++
    if (!asksServer(request)) return
    asked++
    open.add(request)
  })
  page.on('requestfinished', request => open.delete(request)).on('requestfailed', request => open.delete(request))
  return {
    asked: () => asked,
    /** Of the program, that the page has read. */
    files: () => files,
    async pass(minutes: number) {
      // Without it the page asks more often, and on a busy computer it would never connect in the page's time.
      await vi.waitUntil(() => hubs.size > 0, { timeout: 60_000 })
      for (let second = 0; second < minutes * 60; second++) {
        await page.clock.runFor(1000)
        if (second % 5 === 0) for (const hub of hubs) hub.send(HUB_PING)
        // On a slow computer an answer would seem to take minutes.
        await vi.waitUntil(() => open.size === 0, { interval: 2, timeout: 20_000 })
      }
    },
  }
}
