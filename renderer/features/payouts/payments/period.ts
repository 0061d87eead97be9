import { turkeyDayBoundaryIso } from '@/utils/days'

interface Period {
  /** Days in Turkey; an empty one leaves that end open. */
  startDate: string
  endDate: string
}

/** The first and the last moment of a period. */
export const periodMoments = ({ startDate, endDate }: Period) => ({
  from: turkeyDayBoundaryIso(startDate, 'start'),
  to: turkeyDayBoundaryIso(endDate, 'end'),
})

/** The error in a period, if any. */
export function periodFault(period: Period): string | undefined {
  const { from, to } = periodMoments(period)
  if (period.startDate && !from) return 'Başlangıç tarihi geçersiz (YYYY-AA-GG).'
  if (period.endDate && !to) return 'Bitiş tarihi geçersiz (YYYY-AA-GG).'
  if (from && to && from > to) return 'Başlangıç tarihi bitişten sonra olamaz.'
}
