/*
 * Serves a folder's files over HTTP on the loopback address. `startLocalServer` binds a request
 * listener to the folder and records the server in `host` once it listens; `stopLocalServer` finds
 * it there. A request is answered from its path alone.
 */
import { readFile } from 'node:fs/promises'
import { createServer, type RequestListener } from 'node:http'
import { extname, join, resolve, sep } from 'node:path'
import { host } from './hostState'
import { LOCAL_SERVER_PORT } from './window/windowOpenPolicy'

const CONTENT_TYPES: Record<string, string> = {
  '.html': 'text/html',
  '.js': 'application/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.gif': 'image/gif',
  '.svg': 'image/svg+xml',
  '.ico': 'image/x-icon',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
  '.ttf': 'font/ttf',
  '.eot': 'application/vnd.ms-fontobject',
}

const getMimeType = (path: string) => CONTENT_TYPES[extname(path).toLowerCase()] ?? 'application/octet-stream'

// The origin never changes, so a cached page would hide an update.
const NO_CACHE = { 'Cache-Control': 'no-cache, no-store, must-revalidate', Pragma: 'no-cache', Expires: '0' }

const serveFolder =
  (folder: string): RequestListener =>
  async ({ url = '' }, response) => {
    // `join` resolves the dots before the check below: in `/app/renderer`, the URL `/../x` becomes
    // `/app/x` and gets 403.
    const path = join(folder, url === '/' ? 'index.html' : url)
    if (path !== folder && !path.startsWith(folder + sep)) {
      response.writeHead(403).end('Forbidden')
      return
    }
    try {
      const content = await readFile(path)
      response.writeHead(200, { 'Content-Type': getMimeType(path), ...NO_CACHE }).end(content)
    } catch {
      // A folder fails to read just as a missing file does, so both end here.
      response.writeHead(404).end('Not Found')
    }
  }

/** Serves the page folder to this computer only. Resolves to the port. */
export function startLocalServer(folder: string, port = LOCAL_SERVER_PORT): Promise<number> {
  return new Promise((started, failed) => {
    const server = createServer(serveFolder(resolve(folder)))
    // A taken port is reported by this event, not by an exception from `listen`.
    server.on('error', failed)
    server.listen(port, '127.0.0.1', () => {
      const address = server.address()
      if (!address || typeof address === 'string') return failed(new Error('Failed to get server port'))
      host.localServer = server
      started(address.port)
    })
  })
}

/**
 * Clearing the field makes a second call harmless and lets a later start record a new server.
 */
export function stopLocalServer() {
  host.localServer?.close()
  host.localServer = undefined
}
