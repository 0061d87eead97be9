import { formatTime } from '@/utils/dates'
import { addLocalDays, toLocalIsoDate, turkeyDayOf } from '@/utils/days'

/** The day so many days from today, by this computer's clock as the client's calendars are: -1 was yesterday. */
export const dayIn = (days: number) => toLocalIsoDate(addLocalDays(new Date(), days))

export const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString()

/** The same, but never yesterday: right after midnight it is the start of the Turkish day. */
export const minutesAgoToday = (minutes: number) => {
  const midnight = momentOf(`${turkeyDayOf(new Date())}T00:00`)
  return new Date(Math.max(Date.now() - minutes * 60_000, midnight.getTime())).toISOString()
}

/** A moment of an earlier day at about the given hour in Turkey. */
export const daysAgo = (days: number, hour = 12) => {
  const day = new Date(Date.now() - days * 24 * 60 * 60_000)
  return new Date(day.setUTCHours(hour - 3, (days * 7) % 60, 0, 0)).toISOString()
}

/** Now by the business's clock, without a zone, as some areas write times. */
export const businessTime = () => formatTime(new Date(), 'yyyy-MM-ddTHH:mm:ss', { zone: 'turkey' })

/** What such a text means. */
export const momentOf = (businessTime: string) => new Date(`${businessTime.slice(0, 16)}+03:00`)
