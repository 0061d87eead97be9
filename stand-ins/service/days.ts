import { formatTime } from '@/utils/dates'
import { addLocalDays, toLocalIsoDate, turkeyDayOf } from '@/utils/days'

/** The day that is `days` from today: -1 is yesterday. By this computer's clock, as in the client's calendars. */
export const dayIn = (days: number) => toLocalIsoDate(addLocalDays(new Date(), days))

export const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString()

/** The moment `minutes` ago, but never yesterday: right after midnight it is the start of the Turkish day. */
export const minutesAgoToday = (minutes: number) => {
  const midnight = momentOf(`${turkeyDayOf(new Date())}T00:00`)
  return new Date(Math.max(Date.now() - minutes * 60_000, midnight.getTime())).toISOString()
}

/** A moment of an earlier day at about the given hour in Turkey. */
export const daysAgo = (days: number, hour = 12) => {
  const day = new Date(Date.now() - days * 24 * 60 * 60_000)
  return new Date(day.setUTCHours(hour - 3, (days * 7) % 60, 0, 0)).toISOString()
}

/** The current time in Turkey without a time zone: some parts of the API write times in this way. */
export const businessTime = () => formatTime(new Date(), 'yyyy-MM-ddTHH:mm:ss', { zone: 'turkey' })

/** The moment that a `businessTime` names. */
export const momentOf = (businessTime: string) => new Date(`${businessTime.slice(0, 16)}+03:00`)
