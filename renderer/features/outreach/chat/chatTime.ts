import { formatTime } from '@/utils/dates'

/** The hour of what happened today, with the day before it for older ones. */
export function formatChatTime(time: string | null | undefined, now = new Date()): string {
  const isToday = formatTime(time, 'yyyy-MM-dd') === formatTime(now, 'yyyy-MM-dd')
  return formatTime(time, isToday ? 'HH:mm' : 'dd.MM HH:mm', { missing: '' })
}
