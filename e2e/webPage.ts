import { join } from 'node:path'
import { startLocalServer, stopLocalServer } from '../main/localServer'
import { listen } from '../stand-ins/service/loopback'
import { createService } from '../stand-ins/service/service'

const PAGE_FOLDER = join(import.meta.dirname, '../dist/renderer')

/** The built page and its server, without the program around them: for an ordinary browser, which opens many at once. */
export async function serveWebPage(service = createService({ log: () => {} })) {
  // The page is built with this address of the server.
  const server = await listen(service, 5080)
  const port = await startLocalServer(PAGE_FOLDER)
  return {
    address: `http://localhost:${port}/`,
    close() {
      stopLocalServer()
      server.close()
    },
  }
}
