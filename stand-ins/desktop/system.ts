/*
 * Answers for the desktop's shell, menu, sleep blocking, screen and power events, mostly by noting
 * calls through `record`. The only state is the set of running blockers.
 */
import { execFile } from 'node:child_process'
import { EventEmitter } from 'node:events'
import { promisify } from 'node:util'
import { options, record } from './options'
import { strict } from './strict'

const run = promisify(execFile)

export const shell = strict('shell', {
  async openExternal(url) {
    record('openExternal', url)
    // With a record file, the address is only noted and nothing opens.
    if (!options.record) await run('xdg-open', [url])
  },
} satisfies Pick<Electron.Shell, 'openExternal'>)

/** Records the menu only: Chromium's window has no menu bar, and has keys of its own for reloading and zooming. */
export const Menu = strict('Menu', {
  buildFromTemplate: (template: Electron.MenuItemConstructorOptions[]) => template,
  setApplicationMenu: (menu: unknown) => record('setApplicationMenu', menu),
})

const blockers = new Set<number>()
let lastBlocker = 0

export const powerSaveBlocker = strict('powerSaveBlocker', {
  start(type) {
    record('powerSaveBlocker', type)
    // Numbers start at 1 and aren't reused: after two starts, stopping 1 leaves 2 running.
    blockers.add(++lastBlocker)
    return lastBlocker
  },
  stop(id) {
    record('powerSaveBlocker', 'stopped')
    // False for a number that is unknown or already stopped.
    return blockers.delete(id)
  },
  isStarted: id => blockers.has(id),
} satisfies Pick<Electron.PowerSaveBlocker, 'start' | 'stop' | 'isStarted'>)

/** A usual screen, less its taskbar. */
export const screen = strict('screen', {
  getPrimaryDisplay: () => ({ workArea: { x: 0, y: 0, width: 1920, height: 1040 } }),
})

class PowerMonitor extends EventEmitter {}
// Done on the prototype, so that `EventEmitter` methods still work and other names throw.
strict('powerMonitor', PowerMonitor.prototype)
export const powerMonitor = new PowerMonitor()
