import { getList, path, post, postClaim, quiet } from '../http/calls'

/** "uncertain": the document may have been printed. "unreachable": another computer may reach the printer. */
export type StationPrintOutcome = 'printed' | 'failed' | 'uncertain' | 'unreachable'

/** Receipts and tickets that phones and tablets leave for a computer with a printer. */
export const stationPrintJobsApi = {
  pending: (deviceId?: string) =>
    getList<unknown>('/station-print-jobs/pending', { deviceId }, { ...quiet, timeout: 15_000 }),
  claim: (jobId: string, deviceId?: string) => postClaim(path`/station-print-jobs/${jobId}/claim`, { deviceId }),
  complete: (jobId: string, claimToken: string, outcome: StationPrintOutcome) =>
    post(path`/station-print-jobs/${jobId}/complete`, { claimToken, outcome }, { ...quiet, timeout: 10_000 }),
}
