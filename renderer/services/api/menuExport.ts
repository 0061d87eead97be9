/*
 * Exports the menu in two ways: as a PDF in one request, or as page images through a job that runs
 * on the server. For the images, a job is started, its status is polled until it ends, and the
 * archive is then downloaded by the job's id. A poll that fails briefly is tolerated, while a
 * refused one ends the export at once.
 */
import { readApiError } from '@/utils/apiErrors'
import { wait } from '@/utils/wait'
import { bytes, get, getAnswer, path, post, quiet, remove, thenRefreshPage } from '../http/calls'

export interface MenuImagesJob {
  status: 'Queued' | 'Running' | 'Done' | 'Failed'
  pageCount?: number
  error?: string
}

const JOBS = '/menu/export-images/jobs'
const quickRequest = { ...quiet, timeout: 15_000 }

/** Exports the menu for printing, in the design of the QR menu. */
export const menuExportApi = {
  pdf: () => thenRefreshPage(getAnswer<Blob>('/menu/export-pdf', undefined, { ...quiet, ...bytes })),
  startImagesJob: () => post<{ jobId?: string }>(JOBS, undefined, quickRequest),
  imagesJobStatus: (jobId: string) =>
    get<MenuImagesJob>(path`/menu/export-images/jobs/${jobId}`, undefined, quickRequest),
  downloadImagesJob: (jobId: string) =>
    getAnswer<Blob>(path`/menu/export-images/jobs/${jobId}/download`, undefined, { ...quiet, ...bytes }),
  cancelImagesJob: (jobId: string) => remove(path`/menu/export-images/jobs/${jobId}`, quickRequest),
  images: exportImages,
}

const LONGEST_JOB_MS = 10 * 60_000
const JOB_POLL_MS = 2000
/**
 * The count starts again after each answered poll: two failures, an answer and two more failures
 * don't end the export.
 */
const MOST_FAILURES_IN_A_ROW = 3

/** Returns the menu's pages for a print shop as one archive, which the server renders. Errors hold a text for users. */
async function exportImages(onProgress?: (job: MenuImagesJob) => void) {
  const { jobId } = await menuExportApi.startImagesJob()
  if (!jobId) throw new Error('Baskı görseli işi başlatılamadı')
  const deadline = Date.now() + LONGEST_JOB_MS
  let failures = 0
  // Checked only before each pause. With a pause of 2 s in 10 minutes, there are at most 300
  // polls, fewer when answers are slow.
  while (Date.now() < deadline) {
    await wait(JOB_POLL_MS)
    const job = await readJob(jobId)
    if (!job) {
      failures++
      if (failures < MOST_FAILURES_IN_A_ROW) continue
      throw new Error(
        'Sunucuya ulaşılamıyor; dışa aktarma sunucuda sürüyor. Bağlantı gelince "Baskı Görselleri"ne yeniden basın.',
      )
    }
    failures = 0
    // Also called with the final status, before the download starts or the error is thrown.
    onProgress?.(job)
    if (job.status === 'Done') return menuExportApi.downloadImagesJob(jobId)
    if (job.status === 'Failed') throw new Error(job.error || 'Baskı görselleri oluşturulamadı')
  }
  // A failed cancellation is swallowed, so that the user still gets the timeout message below.
  await menuExportApi.cancelImagesJob(jobId).catch(() => {})
  throw new Error('Baskı görselleri zamanında hazırlanamadı. Lütfen daha sonra tekrar deneyin.')
}

/** Null if the request failed and a retry may succeed. */
async function readJob(jobId: string): Promise<MenuImagesJob | null> {
  try {
    return await menuExportApi.imagesJobStatus(jobId)
  } catch (error) {
    // Without an HTTP status, 0 passes both checks below and leads to a retry, as do 429 and 5xx.
    const { status = 0, text } = readApiError(error)
    if (status === 404) throw new Error('Dışa aktarma işi bulunamadı (süresi dolmuş olabilir). Lütfen tekrar deneyin.')
    if (status >= 400 && status < 500 && status !== 429) throw new Error(text ?? 'Dışa aktarma durumu alınamadı.')
    return null
  }
}
