import { app, type BrowserWindow, type Session, type WebContents } from 'electron'
import { attempt } from '../attempt'
import { getMainWindow } from '../hostState'
import { openExternal } from '../openExternal'
import {
  type AddressDecision,
  decideNavigation,
  decidePermission,
  decidePopupNavigation,
  decidePopupWindowOpen,
  decideWindowOpen,
} from './windowOpenPolicy'

export const isMainWindowContents = (contents: WebContents | null) =>
  !!contents && contents === getMainWindow()?.webContents

const openExternalSafely = (url: string) => void openExternal(url, 'Harici bağlantı açılamadı')

/** Opens an external address in the browser, and logs the refusal of any other. */
function sendOutside(decision: AddressDecision, refusal: string) {
  if (decision.action === 'external') openExternalSafely(decision.url)
  else console.warn('[Main]', refusal)
}

export function installWindowGuards({ webContents }: BrowserWindow) {
  webContents.setWindowOpenHandler(({ url }) => {
    const decision = decideWindowOpen(url)
    if (decision.action === 'allow') return { action: 'allow', overrideBrowserWindowOptions: POPUP_OPTIONS }
    sendOutside(decision, 'Pencere açma REDDEDİLDİ (güvenli olmayan adres).')
    return { action: 'deny' }
  })
  webContents.on('will-navigate', event => {
    const decision = decideNavigation(event.url)
    if (decision.action === 'allow') return
    event.preventDefault()
    sendOutside(decision, "Gezinme ENGELLENDİ (uygulama origin'i dışı).")
  })
  webContents.on('did-create-window', installPopupGuards)
}

const POPUP_OPTIONS = {
  autoHideMenuBar: true,
  // Without `preload: undefined` a pop-up would inherit the bridge. `plugins` is for the PDF viewer that shows labels.
  webPreferences: { preload: undefined, nodeIntegration: false, contextIsolation: true, sandbox: true, plugins: true },
}

function installPopupGuards({ webContents }: BrowserWindow) {
  attempt('Acilir pencere korumasi kurulamadi', () => {
    webContents.setWindowOpenHandler(({ url }) => {
      const decision = decidePopupWindowOpen(url)
      if (decision.action === 'external') openExternalSafely(decision.url)
      return { action: 'deny' }
    })
    webContents.on('will-navigate', event => {
      if (event.defaultPrevented) console.warn('[Main] Acilir pencere gezinmesi ENGELLENDI (guvenli olmayan adres).')
    })
  })
}

/** Applies to every page that the host creates, until the page's own guards replace it. */
function installDefaultGuard(contents: WebContents) {
  attempt('Sayfa koruması kurulamadı', () => {
    contents.on('will-attach-webview', event => event.preventDefault())
    if (!['window', 'browserView', 'webview'].includes(contents.getType())) return
    contents.setWindowOpenHandler(() => ({ action: 'deny' }))
    contents.on('will-navigate', event => {
      if (isMainWindowContents(contents)) return
      if (decidePopupNavigation(event.url).action === 'deny') event.preventDefault()
    })
    contents.on('will-prevent-unload', event => {
      // Preventing the default lets the page go: a pop-up must not hold up a quit.
      if (!isMainWindowContents(contents)) event.preventDefault()
    })
  })
}

/** Without these handlers the platform grants every permission unasked. */
export function installPermissionHandlers(session: Session) {
  attempt('Izin isleyicileri kurulamadi', () => {
    session.setPermissionRequestHandler((contents, permission, answer, details) => {
      const isGranted = decidePermission({
        permission,
        requestingUrl: details.requestingUrl,
        fromMainWindow: isMainWindowContents(contents),
        externalUrl: 'externalURL' in details ? details.externalURL : undefined,
      })
      if (!isGranted) console.warn(`[Main] Izin istegi REDDEDILDI: ${permission}`)
      answer(isGranted)
    })
    session.setPermissionCheckHandler((contents, permission, requestingOrigin, details) =>
      decidePermission({
        permission,
        requestingUrl: details.requestingUrl ?? requestingOrigin,
        fromMainWindow: isMainWindowContents(contents),
        isStatusCheck: true,
      }),
    )
  })
}

export function guardEveryPage() {
  app.on('web-contents-created', (_event, contents) => installDefaultGuard(contents))
  app.on('session-created', installPermissionHandlers)
}
