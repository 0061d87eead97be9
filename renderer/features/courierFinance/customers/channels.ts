/*
 * Holds the names and badge tones of the order channels and looks up the style for a channel key.
 */
import type { BadgeTone } from '@/ui/ToneBadge'

/** Channels through which orders come. `key` is the server's name. */
export const CUSTOMER_CHANNELS: readonly { key: string; label: string; tone: BadgeTone }[] = [
  { key: 'trendyol', label: 'Trendyol Yemek', tone: 'orange' },
  { key: 'getir', label: 'Getir Yemek', tone: 'purple' },
  { key: 'yemeksepeti', label: 'Yemeksepeti', tone: 'red' },
  { key: 'migros', label: 'Migros Yemek', tone: 'amber' },
  { key: 'qrmenu', label: 'QR Menü', tone: 'teal' },
  { key: 'dulmaro', label: 'Dulmaro', tone: 'blue' },
  { key: 'manual', label: 'Telefon / Diğer', tone: 'gray' },
]

export function channelStyle(key: string | null | undefined, label?: string | null) {
  const known = CUSTOMER_CHANNELS.find(channel => channel.key === key)
  // A blank label counts as missing, so the table's name is next, then "Diğer". The tone depends
  // on the key alone: an unknown key stays gray even if it has a label.
  return { label: label?.trim() || known?.label || 'Diğer', tone: known?.tone ?? 'gray' }
}
