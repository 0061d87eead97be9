import { useState } from 'react'
import type { PosOrder } from '@/services/api/pos'
import { type RestoTable, type RestoZone, restoTablesApi } from '@/services/api/restoTables'
import { getOfflineSyncStatus, isOnline } from '@/services/offline/status'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { useWrite } from '@/ui/useWrite'
import { readResponseErrorCode, showApiErrorToast } from '@/utils/apiErrors'
import { MoveTargets } from './table/MoveTargets'
import { moveOrder } from './tableOrders'
import { tableMoveErrorText } from './tableStatus'

interface MoveTableProps {
  source: RestoTable
  tables: readonly RestoTable[]
  zones: readonly RestoZone[]
  /** Undefined until the open checks are known. */
  checksOfTable: ReadonlyMap<string, readonly PosOrder[]> | undefined
  onClose: () => void
  onMoved: () => void
}

interface Move {
  target: RestoTable
  /** The target has a bill of its own, which the moved checks join. */
  isMerge: boolean
}

/** Whether the server answers, and has all writes of this session. */
function hasSentAll() {
  const { online, pendingCount, heldCount } = getOfflineSyncStatus()
  return online && pendingCount === heldCount
}

const FAILED = 'Masa taşıma işlemi başarısız oldu'

/** Moves all open checks of a table to another one. The server refuses an unconfirmed move that joins two bills. */
export function MoveTable({ source, tables, zones, checksOfTable, onClose, onMoved }: MoveTableProps) {
  const hasOpenChecks = (tableId: string) => checksOfTable?.has(tableId) === true
  const [planned, plan] = useState<Move>()
  const move = useWrite({
    send: ({ target, isMerge }: Move) =>
      restoTablesApi.move(
        source.id,
        {
          targetTableId: target.id,
          confirmMerge: isMerge || undefined,
          // Not beside waiting writes: they may change both tables' versions before this one is sent.
          ...(hasSentAll() && {
            expectedSourceVersion: source.version,
            // The table list may have been refreshed while the question was open.
            expectedTargetVersion: (tables.find(({ id }) => id === target.id) ?? target).version,
          }),
        },
        { place: source.name, moved: checksOfTable?.get(source.id)?.map(({ id }) => id) },
      ),
    changes: ['floor'],
    done: ({ movedDocumentCount: count = 0 }, { target }) =>
      `${count > 0 ? `${count} adisyon` : 'Açık hesap'} "${target.name}" masasına taşındı`,
    failed: FAILED,
    showsFailure: true,
    onDone(_, { target }) {
      moveOrder(source.id, target)
      onMoved()
    },
    onFailed(error) {
      if (planned && !planned.isMerge && readResponseErrorCode(error) === 'TARGET_TABLE_OCCUPIED')
        return plan({ ...planned, isMerge: true })
      showApiErrorToast(error, FAILED, { errorText: tableMoveErrorText })
      onClose()
    },
  })
  if (!planned)
    return (
      <MoveTargets
        source={source}
        tables={tables}
        zones={zones}
        hasOpenChecks={hasOpenChecks}
        onClose={onClose}
        // Offline, ask about joining bills now: the server would refuse the move only after the guests have gone.
        onChoose={target => plan({ target, isMerge: !isOnline() && hasOpenChecks(target.id) })}
      />
    )
  const { target, isMerge } = planned
  const question = isMerge
    ? {
        title: 'Hesapları Birleştir',
        message: `"${target.name}" masasında açık hesap var. Hesaplar birleştirilsin mi?`,
        confirmText: 'Birleştir',
      }
    : {
        title: 'Masa Taşı',
        message: `"${source.name}" masasındaki tüm açık adisyonlar "${target.name}" masasına taşınsın mı?`,
        confirmText: 'Taşı',
      }
  return (
    <ConfirmDialog
      type="warning"
      {...question}
      lockWhileLoading
      isLoading={move.isPending}
      onConfirm={() => move.run(planned)}
      onClose={() => plan(undefined)}
    />
  )
}
