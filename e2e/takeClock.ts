import type { Page, Request, WebSocketRoute } from 'playwright-core'
import { vi } from 'vitest'
import { asksServer } from './answers'

const HUB_PING = '{"type":6}\u001e'

/** Gives a page a clock that the test controls, and keeps its connection to the hub alive meanwhile. */
export async function takeClock(page: Page) {
  const hubs = new Set<WebSocketRoute>()
  await page.clock.install()
  // Pages vary their polling intervals at random. This one keeps the average.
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
    /** Number of the program's files that the page has loaded. */
    files: () => files,
    async pass(minutes: number) {
      // Without the hub the page polls more often. On a busy computer the hub would never connect in the page's time.
      await vi.waitUntil(() => hubs.size > 0, { timeout: 60_000 })
      for (let second = 0; second < minutes * 60; second++) {
        await page.clock.runFor(1000)
        if (second % 5 === 0) for (const hub of hubs) hub.send(HUB_PING)
        // The page's clock waits for answers: on a slow computer they would seem to take minutes.
        await vi.waitUntil(() => open.size === 0, { interval: 2, timeout: 20_000 })
      }
    },
  }
}
