import { getList, once, path, post, takesLong } from '../http/calls'

/** What the server does by itself, and now when asked to. */
export interface BackgroundJob {
  name: string
  description: string
  /** When it runs, in words. */
  schedule: string
}

export interface JobRunResult {
  job: string
  /** What it did, a line each. */
  details: string[]
}

export const backgroundJobsApi = {
  getAll: () => getList<BackgroundJob>('/admin/jobs'),
  run: (name: string, idempotencyKey?: string) =>
    post<JobRunResult>(path`/admin/jobs/run/${name}`, undefined, { ...once(idempotencyKey), ...takesLong }),
}
