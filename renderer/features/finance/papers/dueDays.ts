import { daysBetween, toLocalIsoDate } from '@/utils/days'

const SOON_DAYS = 7

/** How near the due day of a paper in the portfolio is, with the look of the text and of its row. */
export function dueState(dueDate: string, today = toLocalIsoDate(new Date())) {
  const days = daysBetween(today, dueDate)
  if (days < 0) return { text: `${-days} gün geçti`, textClass: 'text-red-ink', rowClass: 'bg-red-soft/50' }
  const text = `${days} gün kaldı`
  if (days <= SOON_DAYS) return { text, textClass: 'text-orange-ink', rowClass: 'bg-amber-soft/50' }
  return { text, textClass: 'text-faint', rowClass: '' }
}
