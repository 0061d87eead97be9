import { getList, once, path, post, takesLong, withLists } from '../http/calls'

/** A job that the server runs on a schedule. Administrators can also run it at once. */
export interface BackgroundJob {
  name: string
  description: string
  /** In words, such as "Her gün 15:45". */
  schedule: string
}

export interface JobRunResult {
  job: string
  /** One line for each change that the job made. */
  details: string[]
}

export const backgroundJobsApi = {
  getAll: () => getList<BackgroundJob>('/admin/jobs'),
  run: (name: string, idempotencyKey: string) =>
    withLists(
      post<JobRunResult>(path`/admin/jobs/run/${name}`, undefined, { ...once(idempotencyKey), ...takesLong }),
      'details',
    ),
}
