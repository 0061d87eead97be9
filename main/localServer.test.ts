/*
 * Starts the real server over a temporary folder and requests files by raw path. Every file holds
 * its own relative path as content, so a response body tells which file was served. The tests
 * share the one server that `beforeAll` starts.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { get } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { host } from './hostState'
import { startLocalServer, stopLocalServer } from './localServer'

const root = mkdtempSync(join(tmpdir(), 'pages-'))
let port: number

beforeAll(async () => {
  // `renderer-old` begins with the served folder's name: a prefix check without the separator
  // would let it through.
  for (const folder of ['renderer/assets', 'renderer-old']) mkdirSync(join(root, folder), { recursive: true })
  const files = ['renderer/index.html', 'renderer/assets/app.js', 'renderer/LOGO.PNG', 'renderer/data.xyz']
  for (const file of [...files, 'renderer-old/secret.txt']) writeFileSync(join(root, file), file)
  // Port 0 lets the system pick a free port.
  port = await startLocalServer(join(root, 'renderer'), 0)
})
afterAll(() => {
  stopLocalServer()
  rmSync(root, { recursive: true })
})

/** `fetch` would resolve the dots itself. */
const request = (path: string) =>
  new Promise<{ status?: number; type?: string; cache?: string; body: string }>((resolve, reject) => {
    get({ host: '127.0.0.1', port, path }, response => {
      const { 'content-type': type, 'cache-control': cache } = response.headers
      let body = ''
      response.on('data', chunk => {
        body += chunk
      })
      response.on('end', () => resolve({ status: response.statusCode, type, cache, body }))
    }).on('error', reject)
  })

test.each([
  ['/', 'text/html', 'renderer/index.html'],
  ['/assets/app.js', 'application/javascript', 'renderer/assets/app.js'],
  ['/LOGO.PNG', 'image/png', 'renderer/LOGO.PNG'],
  ['/assets/../data.xyz', 'application/octet-stream', 'renderer/data.xyz'],
])('%s is served as %s and never cached', async (path, type, body) => {
  expect(await request(path)).toEqual({ status: 200, type, cache: 'no-cache, no-store, must-revalidate', body })
})

// The server uses the URL undecoded as a file name, so `?v=2` and `%2E` stay in it and match no
// file. `/assets` is a folder, which can't be read as a file.
test.each([
  ['/index.html?v=2', 404, 'Not Found'],
  ['/index%2Ehtml', 404, 'Not Found'],
  ['/assets', 404, 'Not Found'],
  ['/login', 404, 'Not Found'],
  ['/../renderer-old/secret.txt', 403, 'Forbidden'],
  ['/..', 403, 'Forbidden'],
])('%s is answered with %i', async (path, status, body) => {
  expect(await request(path)).toMatchObject({ status, body })
})

test('a taken port fails the start and leaves the running server alone', async () => {
  const running = host.localServer
  // The start fails before it reaches the assignment to `host.localServer`.
  await expect(startLocalServer(root, port)).rejects.toMatchObject({ code: 'EADDRINUSE' })
  expect(host.localServer).toBe(running)
})
