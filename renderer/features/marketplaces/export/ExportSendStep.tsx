/*
 * Starts and stops the sending of ready products and shows its progress, its counts and the
 * results of single products. All of these come from the run object handed in, which useExportRun
 * fills group by group; the step itself keeps no state. The buttons follow the run: while it works
 * there is only a stop button, and otherwise the user can go back, send or, after an end, close or
 * send again. Without a chosen carrier, sending is disabled.
 */
import { TriangleAlert, Upload } from 'lucide-react'
import type { ExportItemResult } from '@/services/api/marketplaceExport'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { GroupRunPanel } from '@/ui/GroupRunProgress'
import { CloseButton, DialogActions } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { statusPill } from '@/ui/ToneBadge'
import { exportCargoChoices } from './cargoChoices'
import type { StepProps } from './steps'
import { EXPORT_GROUP_SIZE, type Sending } from './useExportRun'

/**
 * Maps the status of one product to a colour and a word. A status outside this list gets an empty
 * label.
 */
const ResultBadge = statusPill(
  {
    created: ['green', 'oluşturuldu'],
    updated: ['blue', 'güncellendi'],
    skipped: ['amber', 'atlandı'],
    failed: ['red', 'hata'],
    unverified: ['gray', 'doğrulanmadı'],
  },
  { unknownLabel: () => '', hasDot: true },
)

const COLUMNS: Column<ExportItemResult>[] = [
  {
    header: 'Ürün / Barkod',
    cell: ({ name, barcode }) => (
      <>
        <strong>{name}</strong>
        {barcode && <span className="block text-faint text-xs">{barcode}</span>}
      </>
    ),
  },
  { header: 'Durum', cell: ({ status }) => <ResultBadge value={status} /> },
  { header: 'Açıklama', cell: ({ reason }) => reason || '—' },
]

interface ExportSendStepProps extends StepProps {
  /**
   * Owned above the step, so that unmounting this screen doesn't discard the run and its tally.
   */
  sending: Sending
  onClose: () => void
}

/** The run continues while the wizard is closed, and is shown when it is opened again. */
export function ExportSendStep({ connectionId, sending: { run, start }, onGo, onClose }: ExportSendStepProps) {
  // The map isn't React state, so changing it renders nothing by itself. That is enough here
  // because the carrier is chosen in another step, and this one reads the map afresh when it is
  // opened.
  const hasCargo = exportCargoChoices.has(connectionId)
  // Before the first answer there is no tally; the empty list then keeps the table hidden.
  const { rows = [] } = run.tally ?? {}
  return (
    <div className="space-y-4">
      {!hasCargo && (
        <Notice tone="amber" className="flex items-center gap-2">
          <TriangleAlert size={18} aria-hidden className="shrink-0" />
          Kargo firması seçilmedi. Lütfen önceki adıma dönün.
        </Notice>
      )}
      <p>
        Aktarıma hazır ürünler {EXPORT_GROUP_SIZE}'erli gruplar halinde Trendyol'a oluştur/güncelle olarak gönderilir.
        Eksik (kategori/attribute/marka) ürünler otomatik atlanır.
      </p>
      <GroupRunPanel run={run} running="Aktarılıyor…" done="Aktarım tamamlandı" counts={<Counts run={run} />} />
      {rows.length > 0 && (
        <div className="max-h-80 overflow-y-auto">
          <DataTable
            label="Aktarım sonuçları"
            rows={rows}
            rowKey={({ productId }, index) => `${productId}-${index}`}
            columns={COLUMNS}
          />
        </div>
      )}
      <DialogActions>
        {run.isRunning ? (
          <Button look="danger" className="mr-auto" onClick={run.stop}>
            Durdur
          </Button>
        ) : (
          <>
            <Button look="secondary" className="mr-auto" onClick={() => onGo('cargo')}>
              Geri
            </Button>
            {run.endedAs && <CloseButton onClose={onClose} />}
            <Button icon={Upload} disabled={!hasCargo} onClick={start}>
              {run.endedAs ? 'Tekrar Gönder' : 'Gönder'}
            </Button>
          </>
        )}
      </DialogActions>
    </div>
  )
}

/**
 * Shows zeros until a tally exists. The failure count turns red only from the first failure on, so
 * a run without one doesn't look alarming.
 */
function Counts({ run: { tally } }: Pick<Sending, 'run'>) {
  const { created = 0, updated = 0, skipped = 0, failed = 0, unverified = 0 } = tally ?? {}
  return (
    <span className="flex flex-wrap gap-x-4">
      <Count label="Oluşturuldu" count={created} tone="text-green-ink" />
      <Count label="Güncellendi" count={updated} tone="text-blue-ink" />
      <Count label="Atlandı" count={skipped} tone="text-amber-ink" />
      <Count label="Hata" count={failed} tone={failed > 0 ? 'text-red-ink' : ''} />
      <Count label="Doğrulanmadı" count={unverified} tone="text-muted" />
    </span>
  )
}

const Count = ({ label, count, tone }: { label: string; count: number; tone: string }) => (
  <span className={tone}>
    {label}: <strong>{count}</strong>
  </span>
)
