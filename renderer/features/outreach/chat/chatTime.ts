import { formatTime } from '@/utils/dates'

/** Only the time for today, otherwise also the day. */
export function formatChatTime(time: string | null | undefined): string {
  const isToday = formatTime(time, 'yyyy-MM-dd') === formatTime(new Date(), 'yyyy-MM-dd')
  return formatTime(time, isToday ? 'HH:mm' : 'dd.MM HH:mm', { missing: '' })
}
