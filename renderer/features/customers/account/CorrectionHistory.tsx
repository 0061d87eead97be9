/*
 * Shows the earlier corrections of one account entry, each with its time, corrector, reason and
 * changes. The caller passes the number of corrections it already knows, and this decides whether
 * there is anything to fetch or draw. The fetched records then go through QueryView, which picks
 * between the loading, error, empty and list views.
 */
import { useQuery } from '@tanstack/react-query'
import { History } from 'lucide-react'
import { customerAccountApi, type TransactionCorrection } from '@/services/api/customerAccounts'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { formatTime } from '@/utils/dates'
import { describeCorrectionChanges } from './corrections'

/**
 * Half a minute: reopening the same entry within it reuses the cached corrections, unless they
 * were invalidated in between.
 */
const FRESH_MS = 30_000

interface CorrectionHistoryProps {
  customerId: string
  transactionId: string
  /**
   * Left out means 0, so nothing is fetched.
   */
  correctionCount?: number
}

export function CorrectionHistory({ customerId, transactionId, correctionCount = 0 }: CorrectionHistoryProps) {
  const corrections = useQuery({
    queryKey: ['accountTransactionCorrections', customerId, transactionId],
    queryFn: () => customerAccountApi.getTransactionCorrections(customerId, transactionId),
    meta: { shows: ['money'] },
    staleTime: FRESH_MS,
    enabled: correctionCount > 0,
  })
  // This return has to stay below useQuery, because React needs the same hooks to run in every
  // render. For a count of 0 the query's enabled option has already kept it from fetching.
  if (correctionCount <= 0) return null
  return (
    <section className="mt-4 rounded-md bg-sunken p-3">
      <h3 className="mb-2 flex items-center gap-2 font-medium">
        <History size={16} aria-hidden /> Düzeltme geçmişi ({correctionCount})
      </h3>
      <QueryView
        query={corrections}
        loading={<LoadingState message="Düzeltme geçmişi yükleniyor..." />}
        errorText="Düzeltme geçmişi yüklenemedi"
        empty={<p>Düzeltme kaydı bulunamadı</p>}
      >
        {records => (
          <ol className="divide-y divide-line text-sm">
            {records.map(correction => (
              <CorrectionRow key={correction.id} correction={correction} />
            ))}
          </ol>
        )}
      </QueryView>
    </section>
  )
}

function CorrectionRow({ correction }: { correction: TransactionCorrection }) {
  const { correctedAt, correctedByName, correctedByUserName, reason } = correction
  // Uses || and not ??, so a name of blanks, which trims to empty text, also falls through to the
  // user name and then to the dash.
  const corrector = correctedByName?.trim() || correctedByUserName?.trim() || '-'
  return (
    <li className="py-2">
      <p className="flex justify-between gap-4 text-muted">
        {formatTime(correctedAt, 'dd.MM.yyyy HH:mm')}
        <span className="truncate" title={corrector}>
          {corrector}
        </span>
      </p>
      <p>Neden: {reason || '-'}</p>
      {describeCorrectionChanges(correction).map(change => (
        <p key={change}>{change}</p>
      ))}
    </li>
  )
}
