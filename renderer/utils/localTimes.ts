import { formatTime } from './dates'

/** For endpoints that send local times: a time without a zone is local, while other endpoints mean UTC. */
export function parseLocalTime(text: string | null | undefined): Date | null {
  // A bare day would be read as midnight in UTC.
  const time = new Date(/^\d{4}-\d\d-\d\d$/.test(text ?? '') ? `${text}T00:00` : (text ?? ''))
  return Number.isNaN(time.getTime()) ? null : time
}

/** In a pattern of `formatTime`: "01.05.2024 08:05" unless given. */
export const formatLocalTime = (text: string | null | undefined, pattern = 'dd.MM.yyyy HH:mm', missing = '-') =>
  formatTime(parseLocalTime(text), pattern, { missing })

/** The local day of a moment. The first ten characters of the server's text could name yesterday. */
export const formatLocalDay = (text: string | null | undefined) => formatLocalTime(text, 'dd.MM.yyyy')

/** As the value of a date and time field, which is also how it is sent back. */
export const toLocalTimeInput = (text: string | null | undefined) => formatLocalTime(text, 'yyyy-MM-ddTHH:mm', '')
