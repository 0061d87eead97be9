/*
 * Offers what can be done with the table itself, apart from its bill. Both actions end in onLeave,
 * because the opened table is no longer the one to work on once its guests have moved or it has
 * been marked clean. The dialog for moving is mounted only while it is open, so each opening
 * starts afresh.
 */
import { ArrowLeftRight } from 'lucide-react'
import { useState } from 'react'
import { MarkClean } from '@/features/restaurant/MarkClean'
import { MoveTable } from '@/features/restaurant/MoveTable'
import type { RestoTable } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { Button } from '@/ui/Button'
import type { CashDesk } from './useCashDesk'

interface TableActionsProps {
  desk: CashDesk
  table: RestoTable
  /**
   * Without a check there is nothing to move, and the button isn't offered.
   */
  hasChecks: boolean
  onLeave: () => void
}

/** Moves a table's bill to another table, and frees a table that has been cleaned. */
export function TableActions({ desk, table, hasChecks, onLeave }: TableActionsProps) {
  const [isMoving, setMoving] = useState(false)
  return (
    <>
      {hasChecks && (
        <Button look="secondary" icon={ArrowLeftRight} className="min-h-11" onClick={() => setMoving(true)}>
          Masa Taşı / Birleştir
        </Button>
      )}
      {table.status === RESTO_TABLE_STATUS.dirty && <MarkClean table={table} onDone={onLeave} />}
      {isMoving && (
        <MoveTable
          source={table}
          tables={desk.tables}
          zones={desk.zones}
          checksOfTable={desk.checks.ofTable}
          onClose={() => setMoving(false)}
          onMoved={onLeave}
        />
      )}
    </>
  )
}
