import { formatTime } from '@/utils/dates'

/** 21.12.26 18:20 */
export const formatFleetDateTime = (time: string | null | undefined) =>
  formatTime(time, 'dd.MM.yy HH:mm', { missing: '—' })
