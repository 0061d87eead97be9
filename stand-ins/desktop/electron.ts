/** Starts a program the way Electron's own command does: `tsx stand-ins/desktop/electron.ts FOLDER [arguments]`. */
import Module, { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { app } from './app'
import { ipcMain } from './bridge'
import { dialog } from './dialog'
import { safeStorage } from './keyStore'
import { headless, options, program, programArguments, programFolder } from './options'
import { session } from './session'
import { strict } from './strict'
import { Menu, powerMonitor, powerSaveBlocker, screen, shell } from './system'
import { BrowserWindow } from './window'

const electron = strict('electron', {
  app,
  BrowserWindow,
  dialog,
  ipcMain,
  Menu,
  powerMonitor,
  powerSaveBlocker,
  safeStorage,
  screen,
  session,
  shell,
})

declare module 'node:module' {
  /** Node calls this for every module that is required. */
  function _load(request: string, ...rest: unknown[]): unknown
}

const load = Module._load
Module._load = (request, ...rest) => (request === 'electron' ? electron : load.call(Module, request, ...rest))

// An installed program lies inside Electron's resources folder, a source tree doesn't.
const resourcesPath = options.packaged ? dirname(programFolder) : import.meta.dirname
Object.assign(process, { argv: programArguments, resourcesPath })

process.once('SIGTERM', () => {
  powerMonitor.emit('shutdown', {})
  app.quit()
})
// A second Ctrl+C ends the program even when a page objects.
process.once('SIGINT', () => app.quit())

if (headless)
  console.log(
    'No display here: the program runs without a window. To see it, set DISPLAY, or open its screens with `npx vite --mode demo`.',
  )
createRequire(import.meta.url)(join(programFolder, program.main))
