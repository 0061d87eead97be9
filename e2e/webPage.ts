import { join } from 'node:path'
import { startLocalServer, stopLocalServer } from '../main/localServer'
import { findChromium } from '../stand-ins/findChromium'
import { listen, SERVICE_PORT } from '../stand-ins/service/loopback'
import { createService } from '../stand-ins/service/service'

/**
 * Features of Chromium that no story needs. The first two start two hidden pages with each window, for the suggestions
 * below its address bar: a fifth of a story's work. The others come from Playwright's own list, which this one replaces.
 */
const DISABLED_FEATURES = [
  'WebUIOmniboxPopup',
  'WebUIOmniboxAimPopup',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsUpgrades',
  'MediaRouter',
  'PaintHolding',
  'ThirdPartyStoragePartitioning',
]

/** How an ordinary browser of a Turkish computer starts. Its sandbox doesn't start for root. */
export const BROWSER = {
  executablePath: findChromium(),
  args: ['--lang=tr', '--no-sandbox', `--disable-features=${DISABLED_FEATURES}`],
}

const PAGE_FOLDER = join(import.meta.dirname, '../dist/renderer')

/** The built page and its server, without the program around them: for an ordinary browser, which opens many at once. */
export async function serveWebPage(service = createService({ log: () => {} })) {
  const server = await listen(service, SERVICE_PORT)
  const port = await startLocalServer(PAGE_FOLDER)
  return {
    address: `http://localhost:${port}/`,
    close() {
      stopLocalServer()
      server.close()
    },
  }
}
