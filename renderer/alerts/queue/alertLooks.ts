import { BellRing, Bike, Globe, type LucideIcon, MessageCircle, QrCode, UtensilsCrossed } from 'lucide-react'
import { alertPage } from './alertPages'
import type { AlertKind } from './orderQueue'
import type { AlertToast } from './useOrderAlertQueue'

// Inside an alert its own colour takes the place of the program's accent.
const GREEN = '[--color-accent:var(--color-green)] [--color-accent-strong:var(--color-green-ink)]'
const AMBER = '[--color-accent:var(--color-amber)] [--color-accent-strong:var(--color-amber-ink)]'
const PURPLE = '[--color-accent:var(--color-purple)] [--color-accent-strong:var(--color-purple-ink)]'
const SKY = '[--color-accent:var(--color-sky)] [--color-accent-strong:var(--color-sky-ink)]'
const TEAL = '[--color-accent:var(--color-teal)] [--color-accent-strong:var(--color-teal-ink)]'

interface AlertLook {
  colours: string
  icon: LucideIcon
  /** Name of the screen that shows the details. */
  screen: string
  hint: string
}

const opens = (screen: string) => ({ screen, hint: `${screen} ekranına gitmek için tıklayın` })

const ALERT_LOOKS: Record<AlertKind, AlertLook> = {
  call: { colours: AMBER, icon: BellRing, ...opens('Masa Sipariş') },
  order: { colours: GREEN, icon: UtensilsCrossed, ...opens('Masa Sipariş') },
  courier: { colours: GREEN, icon: Bike, ...opens('Kurye Siparişleri') },
  qr: { colours: PURPLE, icon: QrCode, screen: 'Masa Sipariş (onay)', hint: 'Masayı açıp onaylamak için tıklayın' },
  online: { colours: SKY, icon: Globe, ...opens('Online Siparişler') },
  chat: { colours: TEAL, icon: MessageCircle, screen: 'Sohbet', hint: 'Sohbeti açmak için tıklayın' },
}

/** Names of the screens that open for orders instead of "Masa Sipariş", by their address. */
const OTHER_SCREENS: Partial<Record<string, string>> = { '/cashier': 'Kasa', '/kitchen': 'Mutfak' }

export function alertLook(alert: Pick<AlertToast, 'kind' | 'route'>): AlertLook {
  const look = ALERT_LOOKS[alert.kind]
  if (alert.kind === 'chat') return look
  const page = alertPage(alert)
  if (!page) return { ...look, hint: 'Kapatmak için tıklayın' }
  const screen = OTHER_SCREENS[page]
  return screen ? { ...look, ...opens(screen) } : look
}
