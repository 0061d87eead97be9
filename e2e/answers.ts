import type { Page, Request } from 'playwright-core'
import { vi } from 'vitest'

export const asksServer = (request: Request) => ['xhr', 'fetch'].includes(request.resourceType())

const REST_MS = 1000

/** Resolves once a page has sent the server no request for a while. It may still load its own files. */
export async function comesToRest(page: Page) {
  const open = new Set<Request>()
  let quietSince = Date.now()
  const begin = (request: Request) => asksServer(request) && open.add(request)
  const end = (request: Request) => {
    if (open.delete(request)) quietSince = Date.now()
  }
  page.on('request', begin).on('requestfinished', end).on('requestfailed', end)
  await vi.waitUntil(() => open.size === 0 && Date.now() - quietSince > REST_MS, { timeout: 60_000 })
  page.off('request', begin).off('requestfinished', end).off('requestfailed', end)
}
