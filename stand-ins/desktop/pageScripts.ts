import type { decode, encode } from './wire'

/**
 * The two functions of this file run in the page. They are sent there as text, so they use nothing from outside themselves.
 * Every page has two worlds that share its document and nothing else: its own, and the host's, where the preload script runs.
 */

export type PageMessage =
  | { kind: 'ready' }
  | { kind: 'state'; focused: boolean }
  | { kind: 'leaving'; url: string; mustAsk: boolean }
  | { kind: 'invoke'; id: number; channel: string; args: unknown[] }

export type HostMessage =
  | { kind: 'leave'; url: string }
  | { kind: 'answer'; id: number; value?: unknown; fault?: string }
  | { kind: 'event'; channel: string; args: unknown[] }

type Call = (...args: unknown[]) => unknown
type Packed =
  | { kind: 'value'; value: unknown }
  | { kind: 'error'; message: string }
  | { kind: 'function'; number: number }
  | { kind: 'promise'; whenDone: Packed }
  | { kind: 'list'; parts: Packed[] }
  | { kind: 'record'; parts: [string, Packed][] }

/** Answers a way to call the other world's first function. Values are copied; functions and promises stay callable. */
export function linkWorlds(here: string, there: string, first?: Call): Call {
  const functions: (Call | undefined)[] = [first]
  let answer: Packed = { kind: 'value', value: undefined }

  const pack = (value: unknown): Packed => {
    if (typeof value === 'function') return { kind: 'function', number: functions.push(value as Call) - 1 }
    if (value instanceof Promise)
      return { kind: 'promise', whenDone: pack((ok: Call, no: Call) => void value.then(ok, no)) }
    if (value instanceof Error) return { kind: 'error', message: value.message }
    if (Array.isArray(value)) return { kind: 'list', parts: value.map(pack) }
    if (typeof value !== 'object' || !value) return { kind: 'value', value }
    return { kind: 'record', parts: Object.entries(value).map(([name, part]) => [name, pack(part)]) }
  }

  const unpack = (packed: Packed): unknown => {
    switch (packed.kind) {
      case 'value':
        return packed.value
      case 'error':
        return new Error(packed.message)
      case 'function':
        return (...args: unknown[]) => call(packed.number, args)
      case 'promise':
        return new Promise(unpack(packed.whenDone) as (ok: Call, no: Call) => void)
      case 'list':
        return packed.parts.map(unpack)
      case 'record':
        return Object.freeze(Object.fromEntries(packed.parts.map(([name, part]) => [name, unpack(part)])))
    }
  }

  // Events are dispatched at once: the other world has answered before `dispatchEvent` returns.
  const say = (type: string, detail: unknown) => document.dispatchEvent(new CustomEvent(there + type, { detail }))
  const hear = <T>(type: string, listener: (detail: T) => void) =>
    document.addEventListener(here + type, event => event instanceof CustomEvent && listener(event.detail))

  const call = (number: number, args: unknown[]) => {
    say('call', { number, args: pack(args) })
    // Read first: unpacking a promise calls the other world again.
    const { kind } = answer
    const result = unpack(answer)
    if (kind === 'error') throw result
    return result
  }

  hear<Packed>('answer', packed => {
    answer = packed
  })
  hear<{ number: number; args: Packed }>('call', ({ number, args }) => {
    let result: unknown
    try {
      result = functions[number]?.(...(unpack(args) as unknown[]))
    } catch (fault) {
      result = fault
    }
    say('answer', pack(result))
  })
  return (...args) => call(0, args)
}

interface HostWorld {
  encode: typeof encode
  decode: typeof decode
  toHost: (text: string) => void
  whenHostSpeaks: (listener: (text: string) => void) => void
  /** Publishes an object in the page's own world. */
  publish: Call
  preload: (require: (name: string) => unknown) => void
}

export function joinHost({ encode, decode, toHost, whenHostSpeaks, publish, preload }: HostWorld) {
  if (window.top !== window) return
  const send = (message: PageMessage) => toHost(encode(message))

  const report = () => send({ kind: 'state', focused: document.hasFocus() })
  window.addEventListener('focus', report)
  window.addEventListener('blur', report)

  let allowed: string | undefined
  navigation.addEventListener('navigate', event => {
    const { url, sameDocument } = event.destination
    if (sameDocument) return
    // These addresses cause no request, at which the host could decide: the page stays and asks.
    const mustAsk = /^(blob|data|file):/.test(url) && event.navigationType !== 'reload' && url !== allowed
    if (mustAsk) event.preventDefault()
    send({ kind: 'leaving', url, mustAsk })
  })

  const waiting = new Map<number, { resolve: (value: unknown) => void; reject: (fault: Error) => void }>()
  const listeners = new Map<string, Call[]>()
  let lastId = 0

  whenHostSpeaks(text => {
    const message = decode(text) as HostMessage
    if (message.kind === 'leave') {
      allowed = message.url
      location.href = message.url
    } else if (message.kind === 'event') {
      for (const listener of listeners.get(message.channel) ?? []) listener({}, ...message.args)
    } else {
      const { resolve, reject } = waiting.get(message.id) ?? {}
      waiting.delete(message.id)
      if (message.fault === undefined) resolve?.(message.value)
      else reject?.(new Error(message.fault))
    }
  })

  const electron = {
    contextBridge: { exposeInMainWorld: publish },
    ipcRenderer: {
      invoke: (channel: string, ...args: unknown[]) =>
        new Promise((resolve, reject) => {
          const id = ++lastId
          send({ kind: 'invoke', id, channel, args })
          waiting.set(id, { resolve, reject })
        }),
      on: (channel: string, listener: Call) => {
        listeners.set(channel, [...(listeners.get(channel) ?? []), listener])
      },
      removeListener: (channel: string, listener: Call) => {
        listeners.set(channel, listeners.get(channel)?.filter(other => other !== listener) ?? [])
      },
    },
  }
  send({ kind: 'ready' })
  preload(name => {
    if (name !== 'electron') throw new Error(`A sandboxed preload script can't load ${name}`)
    return electron
  })
}
