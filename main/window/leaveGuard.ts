/*
 * Turns a page's objection to unloading into a question. The event needs its answer at once but
 * the user's comes later, so the first attempt stays blocked, and after a yes the same action is
 * started again and let through. Attempts made while the box is open stay blocked without a second
 * box.
 */
import { type BrowserWindow, dialog, type MessageBoxOptions } from 'electron'
import { host } from '../hostState'
import { refocusMainWindow } from './windowRefocus'

const LEAVE = 0
const STAY = 1

const LEAVE_QUESTION: MessageBoxOptions = {
  type: 'warning',
  buttons: ['Ayrıl', 'Kal'],
  defaultId: STAY,
  cancelId: STAY,
  noLink: true,
  title: 'Korvanta',
  message: 'Kaydedilmemiş bilgiler kaybolacak. Yine de ayrılmak istiyor musunuz?',
}

/** Asks the user when the page objects to a reload or to closing: the platform would just do nothing. */
export function installLeaveGuard(window: BrowserWindow) {
  const { webContents } = window
  let state: 'staying' | 'asking' | 'leaving' = 'staying'
  let isClosing = false

  // Must be attached after the listener that hides the window to the tray: a close prevented there
  // doesn't count as closing here.
  window.on('close', event => {
    isClosing = !event.defaultPrevented
  })
  // The permission to leave holds for one page: the next one is asked about anew.
  webContents.on('did-navigate', () => {
    state = 'staying'
  })
  webContents.on('will-prevent-unload', event => {
    // Here preventing the default means leaving.
    if (host.isQuitting || state === 'leaving') event.preventDefault()
    else if (state === 'staying') void ask()
  })

  async function ask() {
    state = 'asking'
    // Chosen before the flag is cleared, so that a later reload isn't taken for a close.
    const leave = isClosing ? () => window.close() : () => webContents.executeJavaScript('location.reload()')
    isClosing = false
    try {
      const { response } = await dialog.showMessageBox(window, LEAVE_QUESTION)
      state = response === LEAVE ? 'leaving' : 'staying'
      if (state === 'staying') refocusMainWindow()
      else if (!window.isDestroyed()) await leave()
    } catch (error) {
      state = 'staying'
      console.error('[Main] Ayrılma sorusu gösterilemedi:', error)
    }
  }
}
