/*
 * Carries calls between a page's two worlds, and between the page and the host. `linkWorlds` turns
 * arguments and results into packed descriptions, which travel as DOM events and are answered
 * synchronously. `joinHost` gives the preload script an `electron` object: `invoke` sends a
 * numbered message to the host and waits for the answer with the same number, while host events go
 * to the listeners of their channel. The import is of types only, so it leaves nothing behind in
 * the text that is sent to the page.
 */
import type { decode, encode } from './wire'

/**
 * The two functions of this file run in the page. They are sent there as text, so they use nothing from outside
 * themselves. Every page has two worlds that share its document and nothing else: its own, and the host's, where the
 * preload script runs.
 */

export type PageMessage =
  | { kind: 'ready' }
  | { kind: 'state'; focused: boolean }
  | { kind: 'leaving'; url: string }
  | { kind: 'invoke'; id: number; channel: string; args: unknown[] }

export type HostMessage =
  | { kind: 'leave'; url: string }
  | { kind: 'answer'; id: number; value?: unknown; fault?: string }
  | { kind: 'event'; channel: string; args: unknown[] }

type Call = (...args: unknown[]) => unknown
/**
 * Functions and promises cross as numbers, which mean something only together with the world that
 * gave them out.
 */
type Packed =
  | { kind: 'value'; value: unknown }
  | { kind: 'error'; message: string }
  | { kind: 'function'; number: number }
  | { kind: 'promise'; number: number }
  | { kind: 'list'; parts: Packed[] }
  | { kind: 'record'; parts: [string, Packed][] }

/** Returns a function that calls the other world's `first`. Values are copied; functions and promises keep working. */
export function linkWorlds(here: string, there: string, first?: Call): Call {
  // A function's number is its index: `first` has 0, and the next one that is packed gets 1.
  // Nothing is removed, because the other world may call a function at any later time.
  const functions = [first]
  const promises = new Map<number, { resolve: Call; reject: Call }>()
  let lastPromise = 0
  // The other world's latest answer. `call` reads it as soon as `dispatch` returns.
  let answer: Packed = { kind: 'value', value: undefined }

  // `dispatchEvent` runs the listeners at once: the other world has answered before this returns.
  const dispatch = (type: string, detail: unknown) => document.dispatchEvent(new CustomEvent(there + type, { detail }))
  const listen = <T>(type: string, listener: (detail: T) => void) =>
    document.addEventListener(here + type, event => event instanceof CustomEvent && listener(event.detail))

  // The order matters: promises and errors are objects too, and as records they would lose their
  // content, since `Object.entries` finds nothing in them.
  const pack = (value: unknown): Packed => {
    if (typeof value === 'function') return { kind: 'function', number: functions.push(value as Call) - 1 }
    if (value instanceof Promise) {
      const number = ++lastPromise
      const settle = (outcome: 'resolve' | 'reject') => (result: unknown) =>
        dispatch('settled', { number, outcome, result: pack(result) })
      // These callbacks run after the current synchronous exchange, so the other world has
      // unpacked the promise and stored its number before `settled` arrives.
      value.then(settle('resolve'), settle('reject'))
      return { kind: 'promise', number }
    }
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
        return new Promise((resolve, reject) => promises.set(packed.number, { resolve, reject }))
      case 'list':
        return packed.parts.map(unpack)
      case 'record':
        return Object.freeze(Object.fromEntries(packed.parts.map(([name, part]) => [name, unpack(part)])))
    }
  }

  const call = (number: number, args: unknown[]) => {
    dispatch('call', { number, args: pack(args) })
    const result = unpack(answer)
    // A fault crosses as its message only. It is thrown again here as a new `Error`, so the caller
    // sees the failure where it made the call.
    if (answer.kind === 'error') throw result
    return result
  }

  listen<{ number: number; args: Packed }>('call', ({ number, args }) => {
    let result: unknown
    try {
      result = functions[number]?.(...(unpack(args) as unknown[]))
    } catch (fault) {
      result = fault
    }
    // Sent once the function has returned. Calls that it made back and forth have their answers by
    // then, so this one is the last to arrive and the one that the outer `call` reads.
    dispatch('answer', pack(result))
  })
  listen<Packed>('answer', packed => {
    answer = packed
  })
  listen<{ number: number; outcome: 'resolve' | 'reject'; result: Packed }>(
    'settled',
    ({ number, outcome, result }) => {
      promises.get(number)?.[outcome](unpack(result))
      // A promise settles once, so its entry has no further use.
      promises.delete(number)
    },
  )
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
  // Frames inside the page stop here and don't run the preload script.
  if (window.top !== window) return
  const send = (message: PageMessage) => toHost(encode(message))

  const report = () => send({ kind: 'state', focused: document.hasFocus() })
  window.addEventListener('focus', report)
  window.addEventListener('blur', report)

  // `blob:` and `data:` addresses cause no request that the host could refuse. So the page cancels the navigation and
  // asks the host first.
  let allowed: string | undefined
  navigation.addEventListener('navigate', event => {
    const { url, sameDocument } = event.destination
    // Lets through moves within the document, downloads, the address that the host has just
    // allowed, and other schemes. An `https:` address passes; a `blob:` address is cancelled until
    // the host answers with `leave`.
    if (sameDocument || event.downloadRequest !== null || url === allowed || !/^(blob|data):/.test(url)) return
    event.preventDefault()
    send({ kind: 'leaving', url })
  })

  const waiting = new Map<number, { resolve: (value: unknown) => void; reject: (fault: Error) => void }>()
  const listeners = new Map<string, Call[]>()
  let lastId = 0

  whenHostSpeaks(text => {
    const message = decode(text) as HostMessage
    if (message.kind === 'leave') {
      // Set before the navigation starts, or the listener above would cancel it and ask the host
      // again.
      allowed = message.url
      location.href = message.url
    } else if (message.kind === 'event') {
      // The empty object takes the place of Electron's event, so that a listener finds the
      // arguments from its second parameter on.
      for (const listener of listeners.get(message.channel) ?? []) listener({}, ...message.args)
    } else {
      // An answer with an unknown number finds nothing, and the optional calls below then do
      // nothing.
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
          // `encode` throws if an argument contains a function. The promise then rejects, and no
          // entry stays behind in `waiting`.
          send({ kind: 'invoke', id, channel, args })
          waiting.set(id, { resolve, reject })
        }),
      on: (channel: string, listener: Call) => {
        // Makes a new list, as `removeListener` does, so a listener that adds or removes others
        // doesn't disturb the loop that is calling it.
        listeners.set(channel, [...(listeners.get(channel) ?? []), listener])
      },
      removeListener: (channel: string, listener: Call) => {
        listeners.set(channel, listeners.get(channel)?.filter(other => other !== listener) ?? [])
      },
    },
  }
  // Goes out before the preload script runs, and so ahead of that script's own messages.
  send({ kind: 'ready' })
  preload(name => {
    if (name !== 'electron') throw new Error(`A sandboxed preload script can't load ${name}`)
    return electron
  })
}
