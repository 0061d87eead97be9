/*
 * Passes print jobs from devices without a printer to computers that have one. A job is queued and
 * announced, one computer claims it and receives the payload with a token, and then reports the
 * outcome with that token. If the printer was unreachable, the job waits again for other
 * computers. A claim without a timely report turns uncertain instead of returning to the queue,
 * because printing again could give a second ticket.
 */
import { randomUUID } from 'node:crypto'
import { feature, get, post } from '../../feature'
import type { Tenant } from '../../people'
import { conflict } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'

/** Print jobs of phones and tablets, for a computer that has a printer. */
export const stationPrintJobs = table({
  printerSettingId: '',
  kind: 'receipt' as 'receipt' | 'kitchen',
  payload: {} as object,
  createdAt: '',
  attempt: 1,
  state: 'waiting' as 'waiting' | 'claimed' | 'printed' | 'failed' | 'uncertain',
  claimToken: '',
  claimedAt: '',
  deviceId: '',
  /** Computers that couldn't reach the printer. */
  releasedBy: [] as string[],
})
type Job = RowOf<typeof stationPrintJobs>

/** A computer that hasn't reported a result in this time has stopped: it is unknown whether the ticket is on paper. */
export const isAbandoned = ({ claimedAt }: { claimedAt: string }) => Date.parse(claimedAt) < Date.now() - 2 * 60_000

/** The print jobs, with abandoned ones marked as uncertain. */
function jobsOf(tenant: Tenant) {
  const jobs = stationPrintJobs(tenant)
  // No timer does this: a claim older than two minutes is marked when the jobs are next listed or
  // claimed.
  for (const job of jobs.all) if (job.state === 'claimed' && isAbandoned(job)) job.state = 'uncertain'
  return jobs
}

/**
 * The payload is left out; a computer gets it only with a granted claim.
 */
const eventOf = ({ id, printerSettingId, kind, createdAt, attempt }: Job) => ({
  jobId: id,
  printerSettingId,
  kind,
  createdAt,
  attempt,
})

export function printFromPhone(service: Service, tenant: Tenant, job: Partial<Job>) {
  // The job is stored before it is announced, so a computer that reacts at once can already find
  // it.
  const queued = stationPrintJobs(tenant).add({ createdAt: new Date().toISOString(), ...job })
  service.push('StationPrintJobQueued', eventOf(queued), tenant)
  return queued
}

feature({
  routes: [
    get('/station-print-jobs/pending', ({ tenant, query }) =>
      jobsOf(tenant)
        .all.filter(({ state, releasedBy }) => state === 'waiting' && !releasedBy.includes(query.get('deviceId') ?? ''))
        .map(eventOf),
    ),
    post('/station-print-jobs/:id/claim', ({ tenant, body }, id) => {
      // Going through jobsOf turns an abandoned claim into "uncertain" first, so the caller hears
      // that instead of "claimed_by_other".
      const job = jobsOf(tenant).get(id)
      const deviceId = body.text('deviceId', '')
      // Comes before the state checks: a computer that gave the job back is refused even while the
      // job waits for others.
      if (job.releasedBy.includes(deviceId)) return { granted: false, reason: 'released_by_device' }
      if (job.state === 'claimed') return { granted: false, reason: 'claimed_by_other' }
      if (job.state !== 'waiting') return { granted: false, reason: job.state }
      // Each claim gets a new token, which makes the token of an earlier claim useless for
      // reporting.
      const { claimToken, printerSettingId, kind, payload } = Object.assign(job, {
        state: 'claimed',
        claimToken: randomUUID(),
        claimedAt: new Date().toISOString(),
        deviceId,
      })
      return { granted: true, claimToken, printerSettingId, kind, payload }
    }),
    post('/station-print-jobs/:id/complete', ({ service, tenant, body }, id) => {
      // Read without marking abandoned claims, so a late report with the right token still
      // replaces "uncertain" with the real outcome.
      const job = stationPrintJobs(tenant).get(id)
      if (job.claimToken !== body.text('claimToken'))
        throw conflict('Bu işi başka bir istasyon aldı.', 'CLAIM_MISMATCH')
      const outcome = body.text('outcome')
      if (outcome === 'unreachable') {
        // A first try that fails makes attempt 2. The computer joins releasedBy, so it neither
        // sees the job as pending nor can claim it again, and the new event calls the others.
        Object.assign(job, {
          state: 'waiting',
          attempt: job.attempt + 1,
          releasedBy: [...job.releasedBy, job.deviceId],
        })
        service.push('StationPrintJobQueued', eventOf(job), tenant)
      } else Object.assign(job, { state: outcome })
    }),
  ],
})
