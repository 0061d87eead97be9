import { randomUUID } from 'node:crypto'
import type { Channel } from './chromium'
import { joinHost, linkWorlds } from './pageScripts'
import { strict } from './strict'
import { decode, encode } from './wire'

type Handler = Parameters<Electron.IpcMain['handle']>[1]

const handlers = new Map<string, Handler>()

export const ipcMain = strict('ipcMain', {
  handle(channel, handler) {
    if (handlers.has(channel)) throw new Error(`Attempted to register a second handler for '${channel}'`)
    handlers.set(channel, handler)
  },
} satisfies Pick<Electron.IpcMain, 'handle'>)

export async function callHandler(sender: object, channel: string, args: unknown[]) {
  const handler = handlers.get(channel)
  if (!handler) throw new Error(`No handler registered for '${channel}'`)
  return handler(strict('IpcMainInvokeEvent', { sender }) as Electron.IpcMainInvokeEvent, ...args)
}

const publishInPage = (name: string, api: unknown) => void Object.defineProperty(window, name, { value: api })

/** Prepares each document that the page will show, before its own scripts run. */
export async function addPageScripts(page: Channel, preload = '') {
  // Scripts of the page can't guess this name, so they can't send events to the host's world.
  const line = randomUUID()
  const inPage = `(${linkWorlds})('${line}page', '${line}host', ${publishInPage})`
  const inHostWorld = `(${joinHost})({
    encode: ${encode}, decode: ${decode}, toHost,
    whenHostSpeaks: listener => { globalThis.fromHost = listener },
    publish: (${linkWorlds})('${line}host', '${line}page'),
    preload: require => {${preload}\n}
  })`
  // The TypeScript loader marks functions with a helper that doesn't exist in the page.
  const script = (text: string) => `{ const __name = named => named; ${text} }`
  await Promise.all([
    page.tell('Runtime.addBinding', { name: 'toHost', executionContextName: 'host' }),
    page.tell('Page.addScriptToEvaluateOnNewDocument', { source: script(inPage) }),
    page.tell('Page.addScriptToEvaluateOnNewDocument', { source: script(inHostWorld), worldName: 'host' }),
  ])
}
