/*
 * Checks the login item rules as tables, without Electron: stored preferences and a reading of the
 * system go in, and the action, its reason and the new preferences come out. The last column of
 * the decision tables holds just the preferences that change, so an empty object demands that they
 * stay as they were. The read-back tables put both requests, on and off, to the same reading,
 * because some readings confirm both.
 */
import { expect, test } from 'vitest'
import { DEFAULT_DESKTOP_PREFS, type DesktopPrefs } from './desktopPrefs'
import {
  decideMacLoginItem,
  decideWindowsLoginItem,
  type LoginItemReading,
  macReadBackMatches,
  sameWindowsExePath,
  windowsReadBackMatches,
} from './loginItemRules'

const HERE = 'C:\\Korvanta\\Korvanta.exe'
const OLD = 'D:\\Eski\\Korvanta.exe'
/**
 * The entry that needs no repair: the right program, the hidden argument, enabled. The rows spoil
 * one part of it at a time.
 */
const on = { path: HERE, args: ['--hidden'], enabled: true }
const disabled = { ...on, enabled: false }
const applied: DesktopPrefs = { ...DEFAULT_DESKTOP_PREFS, loginItemApplied: true, loginItemPath: HERE }
/**
 * The program runs from `HERE`, while the preferences still name the folder it was in before.
 */
const moved = { ...applied, loginItemPath: OLD }

// A disabled entry is respected even on a first run, whereas an enabled one doesn't keep the first
// run from writing. The entry at the old path counts only in the `moved` rows: it is looked up
// when nothing is found here and the stored path differs.
test.each<[string, boolean, DesktopPrefs, LoginItemReading, LoginItemReading, Partial<DesktopPrefs>]>([
  // Reason, whether the entry is written, preferences, entry here, entry at the old path, changed preferences.
  [
    'os-disabled',
    false,
    DEFAULT_DESKTOP_PREFS,
    disabled,
    'none',
    { openAtLogin: false, loginItemApplied: true, loginItemPath: HERE },
  ],
  ['first-run', true, DEFAULT_DESKTOP_PREFS, 'none', 'none', { loginItemApplied: true, loginItemPath: HERE }],
  [
    'first-run',
    true,
    { ...DEFAULT_DESKTOP_PREFS, openAtLogin: false },
    on,
    'none',
    { loginItemApplied: true, loginItemPath: HERE },
  ],
  ['unreadable', false, applied, 'unreadable', 'none', {}],
  [
    'in-sync',
    false,
    { ...applied, openAtLogin: false },
    { ...on, path: '"c:/korvanta/korvanta.EXE"' },
    'none',
    { openAtLogin: true },
  ],
  ['repair-args', true, applied, { ...on, args: [] }, 'none', {}],
  ['repair-args', true, applied, { ...on, path: OLD }, 'none', {}],
  ['os-disabled', false, moved, 'none', disabled, { openAtLogin: false }],
  ['path-moved', true, moved, 'none', on, { loginItemPath: HERE }],
  ['unreadable', false, moved, 'none', 'unreadable', {}],
  ['os-removed', false, moved, 'none', 'none', { openAtLogin: false }],
  ['in-sync', false, { ...applied, openAtLogin: false }, 'none', 'none', {}],
])('Windows: %s, written: %s', (reason, apply, prefs, current, previous, changes) => {
  // The answer depends on the path asked for, so a rule that looked up the wrong one would get the
  // other entry.
  const readEntry = (path: string) => (path === HERE ? current : previous)
  expect(decideWindowsLoginItem(prefs, HERE, readEntry)).toEqual({ apply, reason, prefs: { ...prefs, ...changes } })
})

// 'os-removed' covers both directions: the stored choice follows the system from on to off and
// also from off to on.
test.each<[string, boolean, DesktopPrefs, boolean | undefined, Partial<DesktopPrefs>]>([
  ['first-run', true, DEFAULT_DESKTOP_PREFS, false, { loginItemApplied: true }],
  ['in-sync', false, applied, true, {}],
  ['os-removed', false, applied, false, { openAtLogin: false }],
  ['os-removed', false, { ...applied, openAtLogin: false }, true, { openAtLogin: true }],
  ['unreadable', false, applied, undefined, {}],
])('macOS: %s, written: %s', (reason, apply, prefs, isOn, changes) => {
  expect(decideMacLoginItem(prefs, isOn)).toEqual({ apply, reason, prefs: { ...prefs, ...changes } })
})

// Without quotes and spaces both sides are empty, so a bare comparison would call them equal.
test('an empty path is the same as none', () => expect(sameWindowsExePath('""', ' ')).toBe(false))

// Off is confirmed by a missing entry and also by one that is present but disabled.
test.each<[LoginItemReading, boolean, boolean]>([
  ['unreadable', true, true],
  ['none', false, true],
  [on, true, false],
  [disabled, false, true],
])('Windows entry %o confirms on: %s, off: %s', (entry, confirmsOn, confirmsOff) => {
  expect([true, false].map(requested => windowsReadBackMatches(requested, entry))).toEqual([confirmsOn, confirmsOff])
})

// With 'requires-approval' the reading says off and still confirms a request for on, because that
// status is looked at before `openAtLogin`.
test.each([
  [undefined, true, true],
  [{ openAtLogin: false, status: 'requires-approval' }, true, true],
  [{ openAtLogin: true, status: 'enabled' }, true, false],
  [{ openAtLogin: false, status: 'not-registered' }, false, true],
])('macOS settings %o confirm on: %s, off: %s', (settings, confirmsOn, confirmsOff) => {
  expect([true, false].map(requested => macReadBackMatches(requested, settings))).toEqual([confirmsOn, confirmsOff])
})
