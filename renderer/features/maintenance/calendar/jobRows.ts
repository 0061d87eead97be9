import type { AppointmentJob } from '@/services/api/maintenance'
import { mergeEdits } from '@/utils/mergeEdits'

/** A line of work that is being edited. */
export interface JobRow {
  /** Undefined once the description was edited: the line no longer matches the job's definition. */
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

/** Merges the lines that were edited here into the list as a colleague may have changed it. */
export const mergeJobs = (shown: Rows, typed: Rows, now: Rows) =>
  mergeEdits({ rows: shown }, { rows: typed }, { rows: now }, { rows: 'description' }).rows

/** Refuses a price without a description: such a line isn't sent, and its price would be lost. */
export const refuseJobs = (rows: readonly JobRow[]) =>
  rows.some(({ jobDefinitionId, description, price }) => price && !jobDefinitionId && !description.trim())
    ? 'Ücretli işin açıklamasını yazın'
    : undefined

/**
 * The jobs to send. Undefined if they equal the stored ones: sending an unedited list would undo work that a colleague
 * has recorded meanwhile.
 */
export function changedJobs(rows: readonly JobRow[], stored: readonly AppointmentJob[]): AppointmentJob[] | undefined {
  const jobs = toJobs(rows)
  return JSON.stringify(jobs) === JSON.stringify(toJobs(toJobRows(stored))) ? undefined : jobs
}
