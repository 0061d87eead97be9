import { ErrorState } from './ErrorState'
import { ProgressBar } from './ProgressBar'
import type { GroupRun } from './useGroupRun'

const MOST_SHOWN_FAILURES = 50

interface GroupRunProps {
  run: GroupRun
  failuresTitle: string
}

/** How far a long run is, what ended it, and what it couldn't do. */
export function GroupRunProgress({ run, failuresTitle }: GroupRunProps) {
  if (!run.hasRun) return null
  const { processed, total, succeeded, failed, retry, timeLeft, error } = run
  const percent = total > 0 ? Math.min(100, Math.round((processed / total) * 100)) : 0
  return (
    <div className="space-y-3">
      <ProgressBar label="İlerleme" percent={percent} />
      <div className="flex flex-wrap justify-between gap-2 text-muted text-sm tabular-nums">
        <span role="status">
          {retry
            ? `Yeniden deneniyor… (${retry.nextTry}/${retry.tries})`
            : `%${percent} — ${processed}/${total || '?'} ürün`}
        </span>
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
