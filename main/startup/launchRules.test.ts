/*
 * Checks three decisions that need no running window: development mode, hiding to the tray and
 * reloading after a crash.
 */
import { expect, test } from 'vitest'
import { mayReloadAgain } from '../window/crashReload'
import { canHideWindow, isRunningFromSourceTree } from './launchRules'

// The program runs from source only if its path lies outside the resources folder. The last path
// resolves to /App/Resources/app, which is inside.
test.each([
  [true, { isPackaged: false, resourcesPath: '/x/node_modules/electron/dist/resources', appPath: '/x' }],
  [false, { isPackaged: true, resourcesPath: '/x/node_modules/electron/dist/resources', appPath: '/x' }],
  // Copied by hand into a bundle: not marked as packaged.
  [false, { isPackaged: false, resourcesPath: '/App/Resources', appPath: '/App/Resources/../Resources/app' }],
])('development mode is %s for %o', (isDev, program) => expect(isRunningFromSourceTree(program)).toBe(isDev))

test.each([
  ['win32', true, true],
  ['win32', false, false],
  ['darwin', true, true],
  ['darwin', false, true],
  ['linux', true, false],
] as const)('on %s with a tray %s the window may hide: %s', (platform, hasTray, expected) =>
  expect(canHideWindow(platform, hasTray)).toBe(expected),
)

test('a page that keeps crashing loads three times in ten minutes', () => {
  const minute = 60_000
  expect(mayReloadAgain([0, minute], 2 * minute)).toBe(true)
  expect(mayReloadAgain([0, minute, 2 * minute], 3 * minute)).toBe(false)
  // Here the first load is exactly ten minutes old and no longer counts, which leaves two.
  expect(mayReloadAgain([0, minute, 2 * minute], 10 * minute)).toBe(true)
})
