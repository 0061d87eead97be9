export const QR_MENU_LABEL = 'QR Menü'

/** "qr_menu", "QR-Menu" … */
export const isQrMenuName = (text: string) => text.replace(/[\s_-]/g, '').toLowerCase() === 'qrmenu'

/** The name of the channel that an order came through, as people write it. */
export function sourceNameOrQr(name: unknown, fallback = ''): string {
  const text = typeof name === 'string' ? name.trim() : ''
  return isQrMenuName(text) ? QR_MENU_LABEL : text || fallback
}
