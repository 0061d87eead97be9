/*
 * Covers the way of the preferences from raw text to checked values, and from a write back to a
 * read, on real files. Each test gets its own temporary folder, which is removed afterwards, so no
 * stored state passes between tests.
 */
import { mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  DEFAULT_DESKTOP_PREFS,
  desktopPrefsPath,
  parseDesktopPrefs,
  readDesktopPrefs,
  writeDesktopPrefs,
} from './desktopPrefs'

let folder: string
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'prefs-'))
})
afterEach(() => rmSync(folder, { recursive: true }))

/**
 * Differs from the defaults in every field, so a value lost on the way to the file or back shows
 * up.
 */
const changed = { openAtLogin: false, trayHintShown: true, loginItemApplied: true, loginItemPath: 'C:\\K.exe' }

test.each([
  ['', {}],
  ['{', {}],
  ['[true]', {}],
  ['null', {}],
  ['{"openAtLogin":"true","trayHintShown":1,"loginItemPath":"  "}', {}],
  ['{"openAtLogin":false,"other":1}', { openAtLogin: false }],
  [JSON.stringify(changed), changed],
])('%s', (raw, differences) => expect(parseDesktopPrefs(raw)).toEqual({ ...DEFAULT_DESKTOP_PREFS, ...differences }))

test('preferences survive a restart and leave no other file', () => {
  const userData = join(folder, 'new', 'data')
  expect(readDesktopPrefs(userData)).toEqual(DEFAULT_DESKTOP_PREFS)
  expect(writeDesktopPrefs(userData, changed)).toBe(true)
  expect(readDesktopPrefs(userData)).toEqual(changed)
  // Writing must create the missing folders and leave no temporary file beside the result.
  expect(readdirSync(userData)).toEqual(['desktop-prefs.json'])
})

test('a damaged file is no first run: the system decides about start at login', () => {
  writeFileSync(desktopPrefsPath(folder), '{"openAtLo')
  expect(readDesktopPrefs(folder)).toEqual({ ...DEFAULT_DESKTOP_PREFS, loginItemApplied: true })
})

test('a file that can neither be read nor written is logged, and the defaults apply', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  // A folder in the file's place exists but can't be read or replaced as a file, so the read and
  // the write each log one error.
  mkdirSync(desktopPrefsPath(folder))
  expect(readDesktopPrefs(folder).loginItemApplied).toBe(true)
  expect(writeDesktopPrefs(folder, changed)).toBe(false)
  expect(readdirSync(folder)).toEqual(['desktop-prefs.json'])
  expect(log).toHaveBeenCalledTimes(2)
  log.mockRestore()
})
