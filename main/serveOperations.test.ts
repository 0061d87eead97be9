/*
 * Registers three stub handlers on a map that stands in for the IPC object, then calls them by
 * channel as a page would. The sender test is passed in, so the same calls can be made as a
 * trusted, a refused or a failing sender.
 */
import type { IpcMain, IpcMainInvokeEvent } from 'electron'
import { expect, test } from 'vitest'
import { type SenderTest, serveOperations } from './serveOperations'

type Listener = Parameters<IpcMain['handle']>[1]

function serve(isTrustedSender: SenderTest) {
  const channels = new Map<string, Listener>()
  serveOperations(
    { handle: (channel, listener) => void channels.set(channel, listener) },
    { getAppVersion: () => '1.2.3', setKeepAwake: on => on === true, safeStorageDecrypt: String },
    isTrustedSender,
  )
  const call = (channel: string, ...args: unknown[]) => channels.get(channel)?.({} as IpcMainInvokeEvent, ...args)
  return { channels, call }
}

test('the trusted sender reaches every served operation with its arguments', () => {
  const { channels, call } = serve(() => true)
  expect([...channels.keys()]).toEqual(['get-app-version', 'power:set-keep-awake', 'safe-storage:decrypt'])
  expect(call('power:set-keep-awake', true)).toBe(true)
  expect(call('safe-storage:decrypt', 'x')).toBe('x')
})

const failing = () => {
  throw new Error('no window')
}

test.each([
  ['refused', () => false],
  ['failing', failing],
])('a %s sender gets the refusal of a guarded operation and the answer of an open one', (_, isTrustedSender) => {
  const { call } = serve(isTrustedSender)
  // The stub would answer true here and echo the text below, so false and null can only be the
  // refusals. The version has no refusal, and its sender is not even tested.
  expect(call('power:set-keep-awake', true)).toBe(false)
  expect(call('safe-storage:decrypt', 'x')).toBeNull()
  expect(call('get-app-version')).toBe('1.2.3')
})
