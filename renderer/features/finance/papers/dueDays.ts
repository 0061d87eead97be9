import { toLocalIsoDate } from '@/utils/days'

const DAY_MS = 24 * 60 * 60_000
const SOON_DAYS = 7

/** From calendar day to calendar day: 0 on the due day itself, below zero after it. */
export const daysUntil = (dueDate: string, today = toLocalIsoDate(new Date())) =>
  Math.round((Date.parse(dueDate.slice(0, 10)) - Date.parse(today)) / DAY_MS)

/** How near the due day of a paper in the portfolio is, with the look of the text and of its row. */
export function dueState(dueDate: string, today?: string) {
  const days = daysUntil(dueDate, today)
  if (days < 0) return { text: `${-days} gün geçti`, textClass: 'text-red-ink', rowClass: 'bg-red-soft/50' }
  const text = `${days} gün kaldı`
  if (days <= SOON_DAYS) return { text, textClass: 'text-orange-ink', rowClass: 'bg-amber-soft/50' }
  return { text, textClass: 'text-faint', rowClass: '' }
}
