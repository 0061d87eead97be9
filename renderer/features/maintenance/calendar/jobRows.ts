import type { AppointmentJob } from '@/services/api/maintenance'
import { mergeEdits } from '@/utils/mergeEdits'

/** A line of work under change. */
export interface JobRow {
  /** None once its description was changed: it is no longer what the definition says. */
  jobDefinitionId?: string
  description: string
  price: number | null
}

export const EMPTY_ROW: JobRow = { description: '', price: null }

export const toJobRows = (jobs: readonly AppointmentJob[]): JobRow[] =>
  jobs.map(({ jobDefinitionId, description, price }) => ({
    jobDefinitionId: jobDefinitionId ?? undefined,
    description: description ?? '',
    price: price ?? null,
  }))

export const toJobs = (rows: readonly JobRow[]): AppointmentJob[] =>
  rows
    .filter(({ jobDefinitionId, description }) => jobDefinitionId || description.trim())
    .map(({ jobDefinitionId, description, price }) => ({
      jobDefinitionId,
      description: description.trim() || undefined,
      price: price ?? undefined,
    }))

type Rows = readonly JobRow[]

/** What was changed here, laid over the work as a colleague has left it. */
export const mergeJobs = (shown: Rows, typed: Rows, now: Rows) =>
  mergeEdits({ rows: shown }, { rows: typed }, { rows: now }, { rows: 'description' }).rows

/** A price that would go nowhere. */
export const refuseJobs = (rows: readonly JobRow[]) =>
  rows.some(({ jobDefinitionId, description, price }) => price && !jobDefinitionId && !description.trim())
    ? 'Ücretli işin açıklamasını yazın'
    : undefined

/**
 * What to send, or nothing when it says no more than what is stored: a list that nobody changed here would undo what a
 * colleague has recorded meanwhile.
 */
export function changedJobs(rows: readonly JobRow[], stored: readonly AppointmentJob[]): AppointmentJob[] | undefined {
  const jobs = toJobs(rows)
  return JSON.stringify(jobs) === JSON.stringify(toJobs(toJobRows(stored))) ? undefined : jobs
}
