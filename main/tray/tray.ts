/*
 * Puts the program in the tray, with a menu that opens the window, switches start at login and
 * quits. The menu is a snapshot of the preferences at the time it was built, so it is built again
 * after each click on the checkbox. Quitting goes through a question first, and a refusal gives
 * the focus back to the main window.
 */
import { dialog, Menu, nativeImage, Tray } from 'electron'
import { attempt } from '../attempt'
import { host } from '../hostState'
import { quitApp } from '../lifetime'
import { isCloseToTraySupported } from '../startup/launchRules'
import { isLoginItemSupported, setOpenAtLoginFromUser } from '../startup/loginItem'
import { showMainWindow } from '../window/mainWindow'
import { refocusMainWindow } from '../window/windowRefocus'
import { TRAY_ICON_16_PNG_BASE64, TRAY_ICON_32_PNG_BASE64 } from './trayIcon'
import { buildTrayMenu, shouldQuitAfterTrayConfirm, trayQuitConfirmOptions } from './trayMenu'

function createTrayImage() {
  return attempt('Tepsi simgesi oluşturulamadı', () => {
    const image = nativeImage.createFromBuffer(Buffer.from(TRAY_ICON_16_PNG_BASE64, 'base64'))
    // Data that can't be decoded gives an empty image, not an error, and the tray icon would be
    // invisible.
    if (image.isEmpty()) return
    // Has its own `attempt`, so that a failure here doesn't cost the whole icon: the small picture
    // is still returned.
    attempt('Tepsi simgesinin büyüğü eklenemedi', () =>
      image.addRepresentation({ scaleFactor: 2, buffer: Buffer.from(TRAY_ICON_32_PNG_BASE64, 'base64') }),
    )
    return image
  })
}

export function createTray() {
  if (!isCloseToTraySupported(process.platform)) return
  const image = createTrayImage()
  if (!image) return
  attempt('Tepsi simgesi kurulamadı (X uygulamayı kapatacak)', () => {
    const tray = new Tray(image)
    tray.setToolTip('Korvanta — sipariş bildirimleri açık')
    tray.setContextMenu(currentMenu())
    tray.on('click', showMainWindow)
    tray.on('double-click', showMainWindow)
    // Set last, after the steps that can fail: the window's close handler looks at this field to
    // decide whether the window may hide, and a hidden window without an icon would be hard to get
    // back.
    host.tray = tray
  })
}

const currentMenu = () =>
  Menu.buildFromTemplate(
    buildTrayMenu({
      platform: process.platform,
      openAtLogin: isLoginItemSupported() ? host.desktopPrefs.openAtLogin : undefined,
      onOpen: showMainWindow,
      onOpenAtLoginChange: isOn => {
        setOpenAtLoginFromUser(isOn)
        // A click changes the checkbox by itself. Only a new menu shows when the system refused the change.
        refreshTrayMenu()
      },
      onQuit: () => void confirmQuitFromTray(),
    }),
  )

function refreshTrayMenu() {
  if (!host.tray || host.tray.isDestroyed()) return
  const { tray } = host
  attempt('Tepsi menüsü yenilenemedi', () => tray.setContextMenu(currentMenu()))
}

/**
 * A second click on quit while the question is open must not open another box.
 */
let isQuitDialogOpen = false

async function confirmQuitFromTray() {
  if (isQuitDialogOpen) return
  isQuitDialogOpen = true
  try {
    // Without a parent window, because the main window is hidden.
    const { response } = await dialog.showMessageBox(trayQuitConfirmOptions)
    if (shouldQuitAfterTrayConfirm(response)) quitApp()
  } catch (error) {
    // When the question can't be shown, the program quits, or else this menu entry would do
    // nothing.
    console.error('[Main] Çıkış onayı gösterilemedi (çıkılıyor):', error)
    quitApp()
  }
  isQuitDialogOpen = false
  if (!host.isQuitting) refocusMainWindow()
}
