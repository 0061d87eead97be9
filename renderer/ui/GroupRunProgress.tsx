import { CircleAlert, CircleCheck } from 'lucide-react'
import type { ReactNode } from 'react'
import { percentOf } from '@/utils/numbers'
import { ErrorState } from './ErrorState'
import { ProgressBar } from './ProgressBar'
import { Spinner } from './Spinner'
import type { GroupRun } from './useGroupRun'

const MOST_SHOWN_FAILURES = 50

/** Leaves out `tally`, whose type differs from run to run. */
type ShownRun = Omit<GroupRun, 'start' | 'tally'>

interface GroupRunProps {
  run: ShownRun
  failuresTitle: string
}

const percentOfRun = ({ processed, total }: ShownRun) => Math.min(100, percentOf(processed, total))

const retryText = ({ retry }: ShownRun) => retry && `Yeniden deneniyor… (${retry.nextTry}/${retry.tries})`

interface RunPanelProps {
  run: ShownRun
  running: string
  /** Shown only after a complete run. */
  done: string
  /** For a run whose total the server may not know: the bar is then full, without a percentage. */
  isOpenEnded?: boolean
  /** The screen's own counts. */
  counts: ReactNode
  /** Shown after the run. */
  summary?: string
  children?: ReactNode
}

/** A long run's progress with a heading, and with counts that the screen renders. */
export function GroupRunPanel({ run, running, done, isOpenEnded = false, counts, summary, children }: RunPanelProps) {
  if (!run.hasRun) return null
  const { processed, total, isRunning, endedAs, timeLeft, error } = run
  const hasPercent = total > 0 || !isOpenEnded
  const isDone = endedAs === 'completed'
  return (
    <section aria-label="İlerleme" className="space-y-2 rounded-md border border-line bg-sunken p-4 text-sm">
      <p role="status" className="flex items-center gap-2 font-medium">
        {isRunning ? (
          <Spinner size="sm" />
        ) : isDone ? (
          <CircleCheck size={16} aria-hidden className="text-green-ink" />
        ) : (
          <CircleAlert size={16} aria-hidden className="text-amber-ink" />
        )}
        {isRunning ? (retryText(run) ?? running) : isDone ? done : 'İşlem durduruldu'}
      </p>
      <ProgressBar label="İlerleme" percent={hasPercent ? percentOfRun(run) : isRunning ? 100 : 0} />
      <p className="flex flex-wrap justify-between gap-x-4 text-muted tabular-nums">
        <span>
          {processed} / {total || '?'} ürün{hasPercent && ` (%${percentOfRun(run)})`}
        </span>
        {timeLeft && <span>Tahmini kalan: {timeLeft}</span>}
      </p>
      <p className="tabular-nums">{counts}</p>
      {error && <ErrorState variant="inline" message={error} />}
      {!isRunning && summary && <p className="text-muted tabular-nums">{summary}</p>}
      {children}
    </section>
  )
}

/** A long run's progress, the error that ended it, and the products that failed. */
export function GroupRunProgress({ run, failuresTitle }: GroupRunProps) {
  if (!run.hasRun) return null
  const { processed, total, succeeded, failed, timeLeft, error } = run
  return (
    <div className="space-y-3">
      <ProgressBar label="İlerleme" percent={percentOfRun(run)} />
      <div className="flex flex-wrap justify-between gap-2 text-muted text-sm tabular-nums">
        <span role="status">{retryText(run) ?? `%${percentOfRun(run)} — ${processed}/${total || '?'} ürün`}</span>
        <span>
          Başarılı {succeeded} · Hata {failed}
          {timeLeft && ` · ${timeLeft}`}
        </span>
      </div>
      {error && <ErrorState variant="inline" message={error} />}
      <GroupRunFailures run={run} failuresTitle={failuresTitle} />
    </div>
  )
}

export const GroupRunFailures = ({ run: { failures }, failuresTitle }: GroupRunProps) =>
  failures.length > 0 && (
    <section className="rounded-md border border-line">
      <h3 className="border-line border-b px-4 py-2 font-medium text-red-ink">
        {failuresTitle} ({failures.length}):
      </h3>
      <ul className="max-h-48 space-y-1 overflow-y-auto px-4 py-2 text-sm">
        {failures.slice(0, MOST_SHOWN_FAILURES).map(({ productName, sku, reason }, index) => (
          <li key={index}>
            <strong>{productName}</strong>
            {sku && ` (${sku})`}: {reason}
          </li>
        ))}
      </ul>
    </section>
  )
