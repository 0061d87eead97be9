import type { FeedImportTotals } from '@/services/api/products'
import { Button } from '@/ui/Button'
import { GroupRunFailures } from '@/ui/GroupRunProgress'
import { DialogActions } from '@/ui/Modal'
import type { GroupRun } from '@/ui/useGroupRun'

interface ImportResultProps {
  totals: FeedImportTotals
  run: GroupRun
  onClose: () => void
}

export function ImportResult({ totals, run, onClose }: ImportResultProps) {
  const figures = [
    { label: 'Eklenen', count: totals.added, tone: 'bg-green-soft text-green-ink' },
    { label: 'Güncellenen', count: totals.updated, tone: 'bg-blue-soft text-blue-ink' },
    { label: 'Atlanan', count: totals.skipped, tone: 'bg-gray-soft text-gray-ink' },
    { label: 'Hatalı', count: totals.failed, tone: 'bg-red-soft text-red-ink' },
  ]
  return (
    <div className="space-y-4">
      <h3 className="font-semibold text-lg">İçe Aktarım Tamamlandı</h3>
      <dl className="grid grid-cols-2 gap-3 cw-xs:grid-cols-4">
        {figures.map(({ label, count, tone }) => (
          <div key={label} className={`rounded-md px-4 py-3 ${tone}`}>
            <dt className="text-sm">{label}</dt>
            <dd className="font-semibold text-2xl tabular-nums">{count}</dd>
          </div>
        ))}
      </dl>
      <p className="text-muted">Toplam işlenen: {totals.totalProcessed}</p>
      <GroupRunFailures run={run} failuresTitle="İçe aktarılamayan" />
      <DialogActions>
        <Button onClick={onClose}>Kapat</Button>
      </DialogActions>
    </div>
  )
}
