/*
 * Lists the background jobs and runs one at the user's request. A click clears the previous
 * outcome, remembers the job's name and sends the request; the result or the error text then
 * appears below the list. One write serves all cards, so while it is pending no card can start a
 * job, and the remembered name tells which card shows the progress.
 */
import { useQuery } from '@tanstack/react-query'
import { Check, Clock, Play, X } from 'lucide-react'
import { useState } from 'react'
import { type BackgroundJob, backgroundJobsApi, type JobRunResult } from '@/services/api/backgroundJobs'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { RefreshButton } from '@/ui/RefreshButton'
import { useWrite } from '@/ui/useWrite'

/** Lists the server's background jobs and starts them at once. */
export default function AdminJobsPage() {
  // With a `staleTime` of 0 the cached list counts as old at once, so opening the page again asks
  // the server again.
  const jobs = useQuery({
    queryKey: ['admin-jobs'],
    queryFn: backgroundJobsApi.getAll,
    meta: { shows: [] },
    staleTime: 0,
  })
  // Isn't cleared when a run ends, so it means something only together with `job.isPending`.
  const [runningName, setRunningName] = useState('')
  // The outcome of the last run is in `result` or in `error`. Both are null before the first run
  // and again while a run is pending.
  const [result, setResult] = useState<JobRunResult | null>(null)
  const [error, setError] = useState<string | null>(null)
  const job = useWrite({
    // An idempotency key lets a server recognise a repeat of the same request. That matters here,
    // because a job that runs twice could do its work twice.
    send: (name: string, { idempotencyKey }) => backgroundJobsApi.run(name, idempotencyKey),
    // The program can't know which data a job has changed.
    changes: ['businesses', 'settings', 'money'],
    failed: 'Job çalıştırılırken hata oluştu',
    notifyFailure: setError,
    onDone: setResult,
  })
  // The old outcome goes before the new request starts. Otherwise the result of one job would stay
  // on the screen while another runs, and could be taken for its result.
  const run = (name: string) => {
    setRunningName(name)
    setResult(null)
    setError(null)
    job.run(name)
  }
  return (
    <>
      <PageHeader title="Job Yönetimi">
        <RefreshButton
          query={{
            isFetching: jobs.isFetching,
            // The button gets this small object instead of the query, so that a refresh also
            // removes the error of the last run. The result of a successful run stays.
            refetch() {
              setError(null)
              jobs.refetch()
            },
          }}
        />
      </PageHeader>
      <QueryView query={jobs} errorText="Veriler yüklenirken hata oluştu">
        {rows => (
          <section>
            <h2 className="mb-3 font-semibold text-lg">Background Job'lar</h2>
            <ul className="space-y-3">
              {rows.map(row => (
                <JobCard
                  key={row.name}
                  job={row}
                  isRunning={job.isPending && row.name === runningName}
                  isBusy={job.isPending}
                  onRun={() => run(row.name)}
                />
              ))}
            </ul>
          </section>
        )}
      </QueryView>
      <div className="mt-4 space-y-4">
        {error && <ErrorState variant="inline" message={error} />}
        {result && <JobResult {...result} />}
      </div>
    </>
  )
}

interface JobCardProps {
  job: BackgroundJob
  /**
   * This card's own job is running, so its button shows the progress text.
   */
  isRunning: boolean
  /**
   * Some job is running, perhaps that of another card. It disables the button, so that jobs are
   * started one at a time from this page.
   */
  isBusy: boolean
  onRun: () => void
}

const JobCard = ({ job: { name, description, schedule }, isRunning, isBusy, onRun }: JobCardProps) => (
  <li className="flex flex-wrap items-center gap-4 rounded-lg border border-line bg-surface p-4">
    <div className="min-w-0 flex-1 basis-72">
      <h3 className="font-semibold wrap-anywhere">{name}</h3>
      <p className="text-muted">{description}</p>
      <p className="mt-1 flex items-center gap-1 text-faint text-sm">
        <Clock size={14} aria-hidden />
        {schedule}
      </p>
    </div>
    <Button icon={Play} disabled={isBusy} busy={isRunning && 'Çalışıyor...'} onClick={onRun}>
      Çalıştır
    </Button>
  </li>
)

/**
 * The lines are plain text without a status, so these two pieces of text decide the icon, and
 * either is enough. The comparison is exact, including upper and lower case: if the server's
 * wording changes, this must change with it.
 */
const isFailure = (line: string) => line.includes('ASKIYA') || line.includes('başarısız')

/**
 * A job without detail lines gets a sentence saying that there was nothing to process. The lines
 * have no id and two can be the same, so their index serves as the key; a row that React reuses
 * for another result simply gets the new text.
 */
const JobResult = ({ job, details }: JobRunResult) => (
  <section role="status" className="rounded-lg bg-green-soft p-4 text-green-ink">
    <h2 className="font-semibold">Job Sonucu: {job}</h2>
    {details.length === 0 ? (
      <p>İşlenecek kayıt bulunamadı.</p>
    ) : (
      <ul className="mt-2 space-y-1">
        {details.map((line, index) => (
          <li key={index} className="flex gap-2">
            {isFailure(line) ? (
              <X size={16} aria-label="Başarısız" className="mt-0.5 shrink-0 text-red-ink" />
            ) : (
              <Check size={16} aria-hidden className="mt-0.5 shrink-0" />
            )}
            <span className="min-w-0 wrap-anywhere">{line}</span>
          </li>
        ))}
      </ul>
    )}
  </section>
)
