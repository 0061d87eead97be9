import { ArrowLeftRight, Brush } from 'lucide-react'
import { useState } from 'react'
import { FLOOR_QUERIES } from '@/common/orders/refreshes'
import { MoveTable } from '@/common/restoTables/MoveTable'
import { type RestoTable, restoTablesApi } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { Button } from '@/ui/Button'
import { useWrite } from '@/ui/useWrite'
import type { OpenCashDesk } from './useCashDesk'

interface TableActionsProps {
  desk: OpenCashDesk
  table: RestoTable
  hasChecks: boolean
  onLeave: () => void
}

/** Where a table's guests go, and when the next ones can come. */
export function TableActions({ desk, table, hasChecks, onLeave }: TableActionsProps) {
  const [isMoving, setMoving] = useState(false)
  const markClean = useWrite<void, unknown>({
    send: () => restoTablesApi.updateStatus(table.id, RESTO_TABLE_STATUS.empty, table.version),
    refreshes: FLOOR_QUERIES,
    done: 'Masa temizlendi, boşa alındı',
    failed: 'Masa temizlendi olarak işaretlenemedi',
    onDone: onLeave,
  })
  return (
    <>
      {hasChecks && (
        <Button look="secondary" icon={ArrowLeftRight} className="min-h-11" onClick={() => setMoving(true)}>
          Masa Taşı / Birleştir
        </Button>
      )}
      {table.status === RESTO_TABLE_STATUS.dirty && (
        <Button
          icon={Brush}
          className="min-h-11"
          busy={markClean.isPending && 'İşleniyor...'}
          onClick={() => markClean.run()}
        >
          Temizlendi
        </Button>
      )}
      {isMoving && (
        <MoveTable
          source={table}
          tables={desk.tables}
          zones={desk.zones}
          hasOpenChecks={tableId => desk.checks.ofTable.has(tableId)}
          onClose={() => setMoving(false)}
          onMoved={onLeave}
        />
      )}
    </>
  )
}
