import { get } from '../http/calls'

/** A restaurant's figures, by days in Turkish time. `restaurant/reports/figures.ts` reads the responses. */
export const posReportsApi = {
  getDashboard: (date?: string) => get<unknown>('/pos/dashboard', { date: date || undefined }),
  getReport: (startDate: string, endDate: string) => get<unknown>('/pos/report', { startDate, endDate }),
}
