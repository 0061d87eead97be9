/*
 * Describes the tray menu and the quit question as plain data and leaves showing them to the
 * caller, so both can be checked without a running Electron.
 */
import type { MenuItemConstructorOptions, MessageBoxOptions } from 'electron'

interface TrayMenu {
  platform: NodeJS.Platform
  /** Absent where the program can't start at login. */
  openAtLogin?: boolean
  onOpen(): void
  onOpenAtLoginChange(isOn: boolean): void
  onQuit(): void
}

export function buildTrayMenu(menu: TrayMenu): MenuItemConstructorOptions[] {
  // Brings its own separator, so that leaving the checkbox out doesn't leave two separators in a
  // row.
  const startAtLogin: MenuItemConstructorOptions[] = [
    { type: 'separator' },
    {
      label: menu.platform === 'win32' ? 'Windows ile başlat' : 'Oturum açılışında başlat',
      type: 'checkbox',
      checked: menu.openAtLogin,
      // Electron has already flipped `checked` when this runs, so it is the state the user asks
      // for, not the old one.
      click: item => menu.onOpenAtLoginChange(item.checked),
    },
  ]
  return [
    { label: 'Aç', click: menu.onOpen },
    ...(menu.openAtLogin === undefined ? [] : startAtLogin),
    { type: 'separator' },
    { label: 'Çıkış', click: menu.onQuit },
  ]
}

/**
 * These are positions in `buttons` below: change them together with that list.
 */
const TRAY_QUIT_BUTTON_QUIT = 0
const TRAY_QUIT_BUTTON_CANCEL = 1

export const trayQuitConfirmOptions: MessageBoxOptions = {
  type: 'warning',
  buttons: ['Çık', 'Vazgeç'],
  defaultId: TRAY_QUIT_BUTTON_CANCEL,
  cancelId: TRAY_QUIT_BUTTON_CANCEL,
  noLink: true,
  title: 'Korvanta',
  message: 'Çıkarsanız yeni siparişlerde zil çalmaz ve bildirim gelmez. Yine de çıkılsın mı?',
  detail: 'Pencereyi kapatmak (X) uygulamayı tepside çalışır bırakır; siparişler için bu önerilir.',
}

export const shouldQuitAfterTrayConfirm = (response: number) => response === TRAY_QUIT_BUTTON_QUIT
