/*
 * Shows the buttons that `can` allows for one table and runs what they start. Closing the table
 * and asking for the bill are status writes made here, while payment, moving and cleaning are left
 * to their own components. Closing, cleaning and moving end in onLeave, whereas a full payment
 * ends in onPaid. The board supplies the tables, zones and pending guest orders that these actions
 * work with.
 */
import { useQueryClient } from '@tanstack/react-query'
import { ArrowLeftRight, DoorClosed, ReceiptText } from 'lucide-react'
import { type ComponentProps, useState } from 'react'
import { pendingQrOrdersByTable } from '@/alerts/qr/pending'
import { billReceipt } from '@/features/payments/finalReceipt'
import { readOpenBills } from '@/features/payments/useWaitingBills'
import { autoPrintReceipt } from '@/print/jobs'
import { reportPrint } from '@/print/reportPrint'
import type { PosOrder } from '@/services/api/pos'
import { pendingTableQrOrdersQuery } from '@/services/api/restoQrOrders'
import type { RestoTable, TableParticipant } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { factsIn, ifKnown } from '@/ui/seenFacts'
import type { useTableBoardData } from '../board/useTableBoardData'
import { checksByTable } from '../floor'
import { MarkClean } from '../MarkClean'
import { MoveTable } from '../MoveTable'
import type { possibleActions } from './possibleActions'
import { SettleBill } from './SettleBill'
import { useTableStatusWrite } from './useTableStatusWrite'

interface TableActionsProps extends Pick<ComponentProps<typeof SettleBill>, 'unsentCount'> {
  table: RestoTable
  checks: readonly PosOrder[]
  /** Undefined where the table has one bill for all. */
  participants?: readonly TableParticipant[]
  board: ReturnType<typeof useTableBoardData>
  /**
   * Decides which buttons exist, except for `askForBill`: that button is shown whenever paying is
   * possible, and the flag only disables it.
   */
  can: ReturnType<typeof possibleActions>
  onLeave: () => void
  onPaid: () => void
}

/** The waiter's actions for a table: print its bill, take the money, move the bill, free the table. */
export function TableActions(props: TableActionsProps) {
  const { table, checks, participants, unsentCount, board, can, onLeave, onPaid } = props
  // Zones and tables may still be undefined in the board, so they fall back to empty lists for the
  // components below.
  const { zones = [], tables = [], checksOfTable, pendingQrOrders } = board
  const [isMoving, setMoving] = useState(false)
  return (
    <div className="grid grid-cols-2 gap-2">
      {can.close && (
        <CloseTable table={table} guestOrderCount={pendingQrOrders.get(table.id)?.length ?? 0} onDone={onLeave} />
      )}
      {can.pay && (
        <>
          <AskForBill table={table} tables={tables} checks={checks} isAsked={!can.askForBill} />
          <SettleBill
            table={table}
            tables={tables}
            checks={checks}
            participants={participants}
            unsentCount={unsentCount}
            onPaid={onPaid}
          />
          <Button
            size="lg"
            className="col-span-2"
            look="secondary"
            icon={ArrowLeftRight}
            onClick={() => setMoving(true)}
          >
            Masa Taşı / Birleştir
          </Button>
        </>
      )}
      {can.markClean && <MarkClean table={table} className="col-span-2" onDone={onLeave} />}
      {isMoving && (
        <MoveTable
          source={table}
          tables={tables}
          zones={zones}
          checksOfTable={checksOfTable}
          onClose={() => setMoving(false)}
          onMoved={onLeave}
        />
      )}
    </div>
  )
}

/** The number of guests' orders that closing the table would cancel. */
const guestOrdersAt = factsIn(
  pendingTableQrOrdersQuery(),
  (orders, { id }: RestoTable) => pendingQrOrdersByTable(orders).get(id)?.length,
)

interface CloseTableProps {
  table: RestoTable
  /** Orders that wait for an approval. Closing the table cancels them. */
  guestOrderCount: number
  onDone: () => void
}

/**
 * With no waiting guest orders, the press closes the table at once. With 2 of them it only opens
 * the question, and the write starts when that is confirmed.
 */
function CloseTable({ table, guestOrderCount, onDone }: CloseTableProps) {
  const [isAsking, setAsking] = useState(false)
  // guestOrdersAt takes its count from the pending orders query, for the table that is being
  // closed. A table without such orders gives undefined there, while guestOrderCount is 0 for it.
  const close = useTableStatusWrite({
    to: RESTO_TABLE_STATUS.empty,
    seen: ifKnown(guestOrdersAt),
    done: 'Masa kapatıldı, boşa alındı',
    onDone,
    // Takes the question away after a failure, so that the next try starts from the button again,
    // with the count known by then.
    onFailed: () => setAsking(false),
  })
  return (
    <>
      <Button
        size="lg"
        look="secondary"
        className="col-span-2"
        icon={DoorClosed}
        disabled={close.isPending}
        onClick={() => (guestOrderCount > 0 ? setAsking(true) : close.run(table))}
      >
        Masayı Kapat
      </Button>
      <ConfirmDialog
        isOpen={isAsking}
        type="warning"
        title="Masayı Kapat"
        message={`Bu masada onay bekleyen ${guestOrderCount} QR siparişi var. Masa kapatılırsa bu talepler iptal olur. Devam edilsin mi?`}
        confirmText="Masayı Kapat"
        isLoading={close.isPending}
        lockWhileLoading
        onConfirm={() => close.run(table)}
        onClose={() => setAsking(false)}
      />
    </>
  )
}

interface AskForBillProps {
  table: RestoTable
  tables: readonly RestoTable[]
  checks: readonly PosOrder[]
  isAsked: boolean
}

/**
 * The status is written first and the bill is printed from onDone. The button is disabled during
 * the write and once the bill has been asked for, so a second press can't print it twice.
 */
function AskForBill({ table, tables, checks, isAsked }: AskForBillProps) {
  // Undefined if the session has no tenant.
  const businessName = useAuthStore(session => session.tenant?.name)
  const queryClient = useQueryClient()
  const printBill = async () => {
    // The screen may lack what a colleague has just added to the bill.
    const open = await readOpenBills(queryClient)
    // Without an answer from readOpenBills, the checks on the screen are printed. If there is an
    // answer but it holds nothing for this table, `bill` is undefined. The old checks are then not
    // used, and the receipt is built from an empty list.
    const bill = open ? checksByTable(open, tables).get(table.id) : checks
    const job = billReceipt(bill ?? [], table.name)
    // A receipt without items is not printed, for example when the bill was settled elsewhere in
    // the meantime.
    if (job.items.length > 0) reportPrint(autoPrintReceipt(job, businessName, { silent: true }))
  }
  const ask = useTableStatusWrite({ to: RESTO_TABLE_STATUS.billRequested, done: 'Hesap istendi', onDone: printBill })
  return (
    <Button
      size="lg"
      look="secondary"
      icon={ReceiptText}
      disabled={isAsked || ask.isPending}
      onClick={() => ask.run(table)}
    >
      Hesap Iste
    </Button>
  )
}
