/*
 * Decides what the menu bot of a business answers to a customer's message, using the settings that
 * the business saves through the route below. It only returns the text; the caller adds it to the
 * conversation.
 */
import { feature } from '../../feature'
import type { Tenant } from '../../people'
import { settings } from '../../resources'
import { table } from '../../tables'

const menuBots = table({
  isBotEnabled: false,
  welcomeMessage: null as string | null,
  triggerKeywords: [] as string[],
  menuButtonLabel: null as string | null,
  orderButtonLabel: null as string | null,
  contactButtonLabel: null as string | null,
  menuUrlOverride: null as string | null,
  awayMessage: null as string | null,
  workingHoursJson: null as string | null,
})

/**
 * Plain lowercasing turns "İ" into "i" plus a combining dot, and "İletişim" would then not match a
 * typed "iletişim".
 */
const lowerCase = (text: string) => text.replaceAll('İ', 'i').toLowerCase().trim()

/** The bot's answer; undefined when it stays silent. Pressing one of its buttons sends the button's label. */
export function botAnswer(tenant: Tenant, written: string, isFirst: boolean): string | undefined {
  const bot = menuBots(tenant).single
  if (!bot.isBotEnabled) return
  const menu = bot.menuButtonLabel ?? 'Menü'
  const order = bot.orderButtonLabel ?? 'Sipariş'
  const contact = bot.contactButtonLabel ?? 'İletişim'
  const text = lowerCase(written)
  // Button labels are compared before the greeting, so a first message that is just "Menü" gets
  // the link.
  if (text === lowerCase(contact)) return bot.awayMessage ?? 'Mesajınızı bırakın, en kısa sürede döneceğiz.'
  if (text === lowerCase(menu) || text === lowerCase(order))
    return bot.menuUrlOverride ?? `https://menu.korvanta.test/${tenant.slug}`
  if (isFirst || bot.triggerKeywords.some(keyword => text.includes(keyword)))
    return `${bot.welcomeMessage ?? 'Merhaba! Size nasıl yardımcı olabiliriz?'}\n[${menu}] [${order}] [${contact}]`
}

feature({ module: 'whatsapp', routes: settings('/whatsapp/menu-settings', menuBots) })
