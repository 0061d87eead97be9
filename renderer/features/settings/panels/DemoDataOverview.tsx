/*
 * Tells whether invented records are loaded, lists the row counts per table and offers three
 * actions. It changes no data itself: a click hands the name of a step to onChoose, and the parent
 * opens that step. The status decides what can be clicked: loading is disabled in test mode,
 * resetting follows canResetAll, and deleting test data is offered in both modes.
 */
import { Database, Eraser, RotateCcw, TriangleAlert } from 'lucide-react'
import type { DemoDataStatus, DemoDataTableCount } from '@/services/api/settings'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { Notice } from '@/ui/Notice'
import { formatTime } from '@/utils/dates'
import { formatNumber } from '@/utils/numbers'

/**
 * The sentence lacks its subject because two places put a different one in front: the button's
 * tooltip says "Bu işlem", the line below the buttons repeats the button's label.
 */
const RESET_NOTE = 'yalnızca test modundayken yapılabilir. Gerçek verilerinizi korumak için devre dışı.'

interface DemoDataOverviewProps {
  status: DemoDataStatus
  onChoose: (step: 'seed' | 'purge' | 'reset') => void
}

export function DemoDataOverview({ status, onChoose }: DemoDataOverviewProps) {
  // Whether a reset is allowed is taken from the status as it stands and not worked out from
  // isTestMode. The table counts may be missing or empty, and then no table is drawn.
  const { isTestMode, canResetAll, tableCounts } = status
  return (
    <div className="space-y-4">
      <p className="text-muted">
        Tüm modüller için örnek veri yükleyin, test verilerini temizleyin veya işletmeyi sıfırlayın.
      </p>
      {isTestMode ? (
        <TestModeNote {...status} />
      ) : (
        <p className="rounded-md bg-sunken px-4 py-3">Test verisi yüklü değil.</p>
      )}
      {tableCounts && tableCounts.length > 0 && (
        <DataTable isLow label="Tablolar" rows={tableCounts} rowKey={({ tableName }) => tableName} columns={COLUMNS} />
      )}
      <div className="flex flex-wrap gap-3">
        <Button
          icon={Database}
          disabled={isTestMode}
          title={isTestMode ? 'Önce mevcut test verilerini silin' : undefined}
          onClick={() => onChoose('seed')}
        >
          Demo Veri Yükle
        </Button>
        <Button look="secondary" icon={Eraser} onClick={() => onChoose('purge')}>
          Test Verilerini Sil
        </Button>
        <Button
          look="danger"
          icon={RotateCcw}
          disabled={!canResetAll}
          title={canResetAll ? undefined : `Bu işlem ${RESET_NOTE}`}
          onClick={() => onChoose('reset')}
        >
          Tüm Verileri Sıfırla
        </Button>
      </div>
      {!canResetAll && <p className="text-faint text-sm">"Tüm Verileri Sıfırla" {RESET_NOTE}</p>}
    </div>
  )
}

/**
 * Each part of the sentence is optional. A missing name or date, or a count of 0, gives a falsy
 * entry that the filter removes, so no stray blanks remain: with 120 records, no name and a date,
 * the text is "120 kayıt yüklendi. Tarih: …".
 */
const TestModeNote = ({ seededRecordCount, seededByName, seededAt }: DemoDataStatus) => (
  <Notice tone="amber" className="flex gap-3">
    <TriangleAlert size={18} aria-hidden className="mt-0.5 shrink-0" />
    <p>
      <strong className="block">Bu işletme şu anda TEST MODUNDA. Yüklü veriler gerçek değildir.</strong>
      {[
        seededRecordCount && `${formatNumber(seededRecordCount)} kayıt yüklendi.`,
        seededByName && `Yükleyen: ${seededByName}.`,
        seededAt && `Tarih: ${formatTime(seededAt, 'dd.MM.yyyy HH:mm', { missing: '' })}.`,
      ]
        .filter(Boolean)
        .join(' ')}
    </p>
  </Notice>
)

/**
 * The component above can use this constant although it is declared later, because it is read
 * during rendering, when the module has already run to its end.
 */
const COLUMNS: Column<DemoDataTableCount>[] = [
  { header: 'Tablo', cell: ({ displayName }) => displayName },
  { header: 'Toplam', className: 'money', cell: ({ totalRows }) => formatNumber(totalRows) },
  {
    header: 'Test',
    className: 'money',
    // Tables that hold test rows stand out in amber, and a zero is faint.
    cell: ({ testRows }) => (
      <span className={testRows > 0 ? 'font-medium text-amber-ink' : 'text-faint'}>{formatNumber(testRows)}</span>
    ),
  },
]
