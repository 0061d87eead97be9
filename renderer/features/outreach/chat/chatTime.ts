import { formatTime } from '@/utils/dates'

/** The hour of what happened today, with the day before it for older ones. */
export function formatChatTime(time: string | null | undefined): string {
  const isToday = formatTime(time, 'yyyy-MM-dd') === formatTime(new Date(), 'yyyy-MM-dd')
  return formatTime(time, isToday ? 'HH:mm' : 'dd.MM HH:mm', { missing: '' })
}
