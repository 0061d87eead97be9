import { get } from '../http/calls'

/** A restaurant's figures by Turkish days. What the answers hold is read in `restaurant/reports/figures.ts`. */
export const posReportsApi = {
  getDashboard: (date?: string) => get<unknown>('/pos/dashboard', { date: date || undefined }),
  getReport: (startDate: string, endDate: string) => get<unknown>('/pos/report', { startDate, endDate }),
}
