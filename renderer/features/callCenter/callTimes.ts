import { formatTime } from '@/utils/dates'

/** Times of the call centre are Turkish ones, whatever the computer's clock says. */
export const formatCallTime = (time: string | null | undefined) =>
  formatTime(time, 'dd.MM.yyyy HH:mm', { zone: 'turkey' })

export const formatCallDay = (time: string | Date | null | undefined) =>
  formatTime(time, 'dd.MM.yyyy', { zone: 'turkey' })
