import { useQueryClient } from '@tanstack/react-query'
import { Wallet } from 'lucide-react'
import { useState } from 'react'
import { PaymentPanel } from '@/features/payments/PaymentPanel'
import { openBillsNow } from '@/features/payments/useWaitingBills'
import { openChecksQuery, type PosOrder } from '@/services/api/pos'
import type { RestoTable, TableParticipant } from '@/services/api/restoTables'
import { Button } from '@/ui/Button'
import { Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { checksByTable } from '../floor'

interface SettleBillProps {
  table: RestoTable
  tables: readonly RestoTable[]
  checks: readonly PosOrder[]
  /** Undefined where the table has one bill for all. */
  participants?: readonly TableParticipant[]
  /** Pieces in the table's unsent order. They are on no bill yet. */
  unsentCount: number
  /** Called when nothing is left to pay. */
  onPaid: () => void
}

/** The cash desk's payment, at the table. It stays open for the rest of a bill that is paid in parts. */
export function SettleBill({ table, tables, checks, participants, unsentCount, onPaid }: SettleBillProps) {
  const queryClient = useQueryClient()
  const [isOpen, setOpen] = useState(false)
  const leaveWhenPaid = async () => {
    const { queryKey } = openChecksQuery()
    await queryClient.invalidateQueries({ queryKey })
    const listed = queryClient.getQueryData(queryKey)
    if (listed && !checksByTable(openBillsNow(listed).checks, tables).has(table.id)) onPaid()
  }
  return (
    <>
      <Button size="lg" look="secondary" icon={Wallet} onClick={() => setOpen(true)}>
        Hesabi Kapat
      </Button>
      <Modal isOpen={isOpen} title="Hesabi Kapat" size={participants ? '3xl' : '2xl'} onClose={() => setOpen(false)}>
        {unsentCount > 0 && (
          <Notice tone="amber" role="status" className="mb-4">
            Sepette gönderilmemiş {unsentCount} ürün var; bu hesapta yok ve hesap kapanınca silinir.
          </Notice>
        )}
        <PaymentPanel
          orders={checks}
          tableId={table.id}
          tableName={table.name}
          participants={participants}
          onPaid={leaveWhenPaid}
        />
      </Modal>
    </>
  )
}
