import { formatDay } from '@/utils/days'

/** "2026-03-05…" as "5 Mar 2026". */
export const formatStayDay = (day: string | null | undefined) => formatDay(day || '-', 'd MMM yyyy')
