/*
 * Checks which entries the tray menu offers and which answers to the quit question really quit.
 */
import { expect, test, vi } from 'vitest'
import { buildTrayMenu, shouldQuitAfterTrayConfirm, trayQuitConfirmOptions } from './trayMenu'

const actions = { onOpen: vi.fn(), onOpenAtLoginChange: vi.fn(), onQuit: vi.fn() }
/**
 * Separators have no label, so their type takes its place in the list.
 */
const entries = (menu: ReturnType<typeof buildTrayMenu>) => menu.map(({ label, type }) => label ?? type)

test('start at login is offered only where the program has it', () => {
  expect(entries(buildTrayMenu({ platform: 'win32', openAtLogin: false, ...actions }))).toEqual([
    'Aç',
    'separator',
    'Windows ile başlat',
    'separator',
    'Çıkış',
  ])
  // `openAtLogin` is absent here, not false: false still shows the checkbox, as above.
  expect(entries(buildTrayMenu({ platform: 'darwin', ...actions }))).toEqual(['Aç', 'separator', 'Çıkış'])
})

test('only the quit button itself quits, not Enter, Escape or closing the box', () => {
  const { buttons = [], defaultId = -1, cancelId = -1 } = trayQuitConfirmOptions
  // Looked up by its label, so reordering the buttons without changing their constants fails here.
  expect(shouldQuitAfterTrayConfirm(buttons.indexOf('Çık'))).toBe(true)
  expect([defaultId, cancelId, -1].map(shouldQuitAfterTrayConfirm)).toEqual([false, false, false])
})
