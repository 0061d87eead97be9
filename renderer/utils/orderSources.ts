export const QR_MENU_LABEL = 'QR Menü'

/** "qr_menu", "QR-Menu" … */
export const isQrMenuName = (text: string) => text.replace(/[\s_-]/g, '').toLowerCase() === 'qrmenu'

/** The display name of the channel that an order came through. All spellings of the QR menu get the same one. */
export function sourceNameOrQr(name: unknown, fallback = ''): string {
  const text = typeof name === 'string' ? name.trim() : ''
  return isQrMenuName(text) ? QR_MENU_LABEL : text || fallback
}
