const MENU_URL_MAX_LENGTH = 500
const HOST_MAX_LENGTH = 253

export const MENU_URL_INVALID_TEXT = 'Menü bağlantısı geçerli bir https:// adresi olmalıdır.'

/** The address goes to customers in a message. Without one the bot sends the menu that the business has here. */
export function isValidMenuUrl(typed: string): boolean {
  const text = typed.trim()
  if (!text) return true
  if (text.length > MENU_URL_MAX_LENGTH || /\s/.test(text)) return false
  const [, host = ''] = /^https:\/\/([^/?#]+)/i.exec(text) ?? []
  const [name = ''] = host.split(':', 1)
  return !host.includes('@') && name.length <= HOST_MAX_LENGTH && name.includes('.')
}
