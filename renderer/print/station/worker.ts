import type { StationPrintOutcome } from '@/services/api/stationPrintJobs'
import { errorMessageOf, readApiError } from '@/utils/apiErrors'
import { ExpiringSet } from '@/utils/expiringSet'
import { isPermanentClientError } from '@/utils/polling'
import { wait } from '@/utils/wait'
import type { PrintDocument } from '../documents'
import { buildStationDocument, parseStationClaim, parseStationPrintJob, type StationPrintJob } from './job'

/** The station's access to the server and to this computer's printers. */
export interface StationOperations {
  hasUsablePrinter: () => Promise<boolean>
  canPrintPrinter: (printerId: string) => Promise<boolean>
  listPending: () => Promise<readonly unknown[]>
  claim: (jobId: string) => Promise<unknown>
  print: (printerId: string, document: PrintDocument) => Promise<StationPrintOutcome>
  complete: (jobId: string, claimToken: string, outcome: StationPrintOutcome) => Promise<unknown>
}

const MINUTE_MS = 60_000
/** Each station waits for a random part of this time, so that not all of them claim a new job at once. */
const LONGEST_CLAIM_WAIT_MS = 250
const LONGEST_RECONNECT_WAIT_MS = 10_000
/** A job that takes longer no longer holds up the others. */
const WATCHDOG_MS = 90_000
const PAUSE_MS = 30 * MINUTE_MS
const FIRST_BACKOFF_MS = MINUTE_MS
const LONGEST_BACKOFF_MS = 10 * MINUTE_MS
const REST_MS = MINUTE_MS
const SEEN_MS = 15 * MINUTE_MS
/** After these refusals the job may soon be free again. */
const SEEN_AFTER_REFUSAL_MS: Partial<Record<string, number>> = { claimed_by_other: 5000, released_by_device: MINUTE_MS }
const REPORT_DELAYS_MS = [0, 2000, 5000]

const warn = (text: string) => console.warn(`[stationPrint] ${text}`)
/** 0 if no answer came, or if the refusal ends as soon as the access token can be renewed. */
const statusOf = (error: unknown) => {
  const { status = 0 } = readApiError(error)
  return status === 401 && !isPermanentClientError(error) ? 0 : status
}

async function reportUntilKnown(send: () => Promise<unknown>) {
  for (const delayMs of REPORT_DELAYS_MS) {
    await wait(delayMs)
    try {
      await send()
      return
    } catch (error) {
      const status = statusOf(error)
      const isPassing = [0, 408, 429].includes(status) || status >= 500
      if (!isPassing) return warn(`sonuç bildirimi kesin reddedildi (HTTP ${status})`)
    }
  }
  warn('sonuç bildirilemedi; sunucu işi belirsiz olarak işaretleyecek')
}

interface Progress {
  claimToken?: string
  isPrinting: boolean
  /** The job took too long, and the watchdog has reported it. */
  isAbandoned: boolean
}

/** Prints the jobs that other devices leave on the server, one after another. */
export function createStationPrintWorker(operations: StationOperations) {
  /** The attempt number of each job that waits or runs. `newer`: a later attempt that the server has offered. */
  const inProgress = new Map<string, number>()
  const newer = new Map<string, StationPrintJob>()
  const seen = new ExpiringSet()
  const restingJobs = new ExpiringSet()
  const restingPrinters = new ExpiringSet()
  let queue = Promise.resolve()
  let polling: Promise<void> | undefined
  let pausedUntil = 0
  let backoffMs = 0
  let nextPollAt = 0
  let isDisposed = false

  const isAtWork = () => !isDisposed && performance.now() >= pausedUntil

  function pause(what: string, status: number) {
    pausedUntil = performance.now() + PAUSE_MS
    warn(`${what} kalıcı ret (HTTP ${status}); istasyon 30 dk duraklatıldı`)
  }

  function enqueue(job: StationPrintJob) {
    const { jobId, printerSettingId, attempt } = job
    if (!isAtWork()) return
    const running = inProgress.get(jobId)
    if (running !== undefined) {
      if (attempt > (newer.get(jobId)?.attempt ?? running)) newer.set(jobId, job)
      return
    }
    if (seen.has(`${jobId}:${attempt}`) || restingJobs.has(jobId) || restingPrinters.has(printerSettingId)) return
    inProgress.set(jobId, attempt)
    queue = queue.then(() => run(job)).catch(error => warn(`iş işlenemedi: ${errorMessageOf(error)}`))
  }

  async function run(job: StationPrintJob) {
    const progress: Progress = { isPrinting: false, isAbandoned: false }
    let watchdog: ReturnType<typeof setTimeout> | undefined
    const abandoned = new Promise<void>(resolve => {
      watchdog = setTimeout(() => {
        progress.isAbandoned = true
        warn('iş bekçi süresini aştı; kuyruk serbest bırakıldı')
        if (progress.claimToken) report(job, progress.claimToken, progress.isPrinting ? 'uncertain' : 'failed')
        resolve()
      }, WATCHDOG_MS)
    })
    try {
      await Promise.race([carryOut(job, progress), abandoned])
    } finally {
      clearTimeout(watchdog)
      inProgress.delete(job.jobId)
      const next = newer.get(job.jobId)
      newer.delete(job.jobId)
      if (next) enqueue(next)
    }
  }

  async function carryOut(job: StationPrintJob, progress: Progress) {
    const mayGoOn = () => isAtWork() && !progress.isAbandoned
    if (!mayGoOn() || restingPrinters.has(job.printerSettingId)) return
    // The job stays free for other stations, and for this one once its printer is back.
    if (!(await operations.canPrintPrinter(job.printerSettingId).catch(() => false))) return
    await wait(Math.floor(Math.random() * LONGEST_CLAIM_WAIT_MS))
    if (!mayGoOn()) return
    const claim = await claimJob(job)
    if (!claim) return

    progress.claimToken = claim.claimToken
    const document = buildStationDocument(claim.kind ?? job.kind, claim.payload)
    if (progress.isAbandoned || isDisposed || !document) return report(job, claim.claimToken, 'failed')
    progress.isPrinting = true
    const outcome = await operations.print(claim.printerSettingId ?? job.printerSettingId, document).catch(error => {
      warn(`yazdırma beklenmedik hata verdi: ${errorMessageOf(error)}`)
      return 'uncertain' as const
    })
    if (!progress.isAbandoned || outcome === 'printed') report(job, claim.claimToken, outcome)
  }

  async function claimJob({ jobId, attempt }: StationPrintJob) {
    try {
      const claim = parseStationClaim(await operations.claim(jobId))
      const refusedMs = claim.granted ? undefined : SEEN_AFTER_REFUSAL_MS[claim.reason]
      seen.add(`${jobId}:${attempt}`, refusedMs ?? SEEN_MS)
      return claim.granted ? claim : null
    } catch (error) {
      const status = statusOf(error)
      // 404: only this job is gone.
      if (status === 401 || status === 403) pause('talep', status)
      else warn(`talep isteği başarısız (HTTP ${status})`)
      return null
    }
  }

  /** Runs outside the queue: the next job doesn't wait until the server has the report of this one. */
  function report(job: StationPrintJob, claimToken: string, outcome: StationPrintOutcome) {
    if (outcome === 'unreachable') {
      restingJobs.add(job.jobId, REST_MS)
      restingPrinters.add(job.printerSettingId, REST_MS)
    }
    void reportUntilKnown(() => operations.complete(job.jobId, claimToken, outcome))
  }

  async function fetchPending() {
    try {
      if (!(await operations.hasUsablePrinter())) return
      const rows = await operations.listPending()
      backoffMs = 0
      for (const row of rows) onJobQueued(row)
    } catch (error) {
      const status = statusOf(error)
      if ([401, 403, 404].includes(status)) return pause('yoklama', status)
      backoffMs = Math.min(backoffMs * 2 || FIRST_BACKOFF_MS, LONGEST_BACKOFF_MS)
      nextPollAt = performance.now() + backoffMs
      warn(`yoklama başarısız (HTTP ${status}); ${backoffMs / 1000} sn sonra`)
    }
  }

  /** Fetches jobs that the hub hasn't announced. */
  async function poll() {
    if (!isAtWork() || performance.now() < nextPollAt) return
    polling ??= fetchPending().finally(() => {
      polling = undefined
    })
    await polling
  }

  function onJobQueued(event: unknown) {
    const job = parseStationPrintJob(event)
    if (job) enqueue(job)
  }

  return {
    onJobQueued,
    poll,
    /** Ends all pauses. Called when a retry may succeed: the server is back, or the settings have changed. */
    async resume({ afterReconnect = false } = {}) {
      pausedUntil = 0
      backoffMs = 0
      nextPollAt = 0
      if (afterReconnect) await wait(Math.floor(Math.random() * LONGEST_RECONNECT_WAIT_MS))
      await poll()
    },
    /** Finishes the current print, but starts no other. */
    dispose() {
      isDisposed = true
    },
  }
}
