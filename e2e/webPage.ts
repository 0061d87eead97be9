import { join } from 'node:path'
import { startLocalServer, stopLocalServer } from '../main/localServer'
import { findChromium } from '../stand-ins/findChromium'
import { listen, SERVICE_PORT } from '../stand-ins/service/loopback'
import { createService } from '../stand-ins/service/service'

/**
 * For the list below its address bar, Chromium starts two more pages with each window: a fifth of the work of a story.
 * The other features are those that Playwright switches off itself, in a list that this one replaces.
 */
const WITHOUT = [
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
  args: ['--lang=tr', '--no-sandbox', `--disable-features=${WITHOUT}`],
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
