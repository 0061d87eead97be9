/*
 * Renders the boxes above the floor: waiter calls, guests' QR orders waiting for approval, and
 * kitchen tickets that couldn't be confirmed. The three share the `Notice` frame, and each returns
 * null when it has nothing to list, so that the surrounding grid can vanish. Calls are answered
 * right here through the actions of `useWaiterCallActions`. The other two pair tables with their
 * waiting rows through `tablesWith` and only lead to the table, where the work is done.
 */
import { Bell, Check, type LucideIcon, Printer, QrCode } from 'lucide-react'
import type { ComponentProps, ReactNode } from 'react'
import { type KitchenPrintIssue, kitchenPrintIssueText } from '@/alerts/qr/issues'
import { minutesAgoText } from '@/alerts/qr/pending'
import type { PendingQrOrder } from '@/services/api/restoQrOrders'
import type { RestoTable } from '@/services/api/restoTables'
import { isUnanswered, type WaiterCall } from '@/services/api/waiterCalls'
import { Button } from '@/ui/Button'
import { ToneBadge } from '@/ui/ToneBadge'
import { useNow } from '@/ui/useNow'
import { tablesWith } from './board'
import { useWaiterCallActions } from './useTableBoardData'

const NOTICE_LOOKS = {
  amber: 'border-amber/40 bg-amber-soft text-amber-ink',
  purple: 'border-purple/40 bg-purple-soft text-purple-ink',
}

interface NoticeProps {
  look: keyof typeof NOTICE_LOOKS
  icon: LucideIcon
  /**
   * Makes the icon pulse, except for users who have asked their system for reduced motion.
   */
  isUrgent?: boolean
  title: string
  children: ReactNode
}

/** A long list scrolls, so that the tables below it stay in sight. */
const Notice = ({ look, icon: Icon, isUrgent = false, title, children }: NoticeProps) => (
  <section aria-label={title} className={`flex max-h-[40vh] flex-col rounded-lg border p-3 ${NOTICE_LOOKS[look]}`}>
    <h2 className="mb-2 flex items-center gap-2 font-semibold">
      <Icon size={18} aria-hidden className={isUrgent ? 'motion-safe:animate-pulse' : ''} />
      {title}
    </h2>
    <div className="-m-1 overflow-y-auto p-1">{children}</div>
  </section>
)

/**
 * Empty parts are dropped before joining, so a table without a zone name gets no leading space:
 * "Bahçe" and "Masa 4" give "Bahçe Masa 4", and "Masa 4" alone stays as it is.
 */
const placeOf = ({ zoneName, name }: Pick<RestoTable, 'zoneName' | 'name'>) => (
  <b>{[zoneName, name].filter(Boolean).join(' ')}</b>
)

export function WaiterCalls({ calls }: { calls: readonly WaiterCall[] }) {
  // Hooks have to run in the same order on each render, so the clock and the actions come before
  // the early return for an empty list.
  const now = useNow()
  // Each action has one pending state for the whole list. While one call is being completed, the
  // complete buttons of all calls are disabled, and the same goes for acknowledging.
  const { acknowledge, complete } = useWaiterCallActions()
  if (calls.length === 0) return null
  // An acknowledged call stays in the list with a badge in place of its button, as it still has to
  // be completed. When `minutesAgoText` has no text to give, the call is shown as having just come
  // in.
  return (
    <Notice look="amber" icon={Bell} isUrgent title={`Garson Çağrıları (${calls.length})`}>
      <ul className="space-y-3">
        {calls.map(call => (
          <li key={call.id}>
            <p className="mb-1 wrap-anywhere">
              🛎 {call.zoneName} <b>{call.tableName}</b>{' '}
              <span className="text-sm">{minutesAgoText(call.createdAt, now.getTime()) || 'az önce'}</span>
            </p>
            {/* Not at the right, where toasts about calls would cover the buttons. */}
            <div className="flex items-center gap-2">
              <Button icon={Check} disabled={complete.isPending} onClick={() => complete.run(call.id)}>
                Tamamlandı
              </Button>
              {isUnanswered(call) ? (
                <Button look="secondary" disabled={acknowledge.isPending} onClick={() => acknowledge.run(call.id)}>
                  Görüldü
                </Button>
              ) : (
                <ToneBadge tone="blue">Görüldü</ToneBadge>
              )}
            </div>
          </li>
        ))}
      </ul>
    </Notice>
  )
}

/** Long table names wrap, so that the reason and the waiting time stay visible. */
const TableButton = ({ children, ...button }: ComponentProps<typeof Button>) => (
  <Button look="secondary" className="min-h-11 whitespace-normal! py-1 text-left wrap-anywhere" {...button}>
    <span>{children}</span>
  </Button>
)

interface TableListProps<Row> {
  tables: readonly RestoTable[]
  /**
   * Keyed by table id.
   */
  rowsOfTable: ReadonlyMap<string, readonly Row[]>
  onOpen: (table: RestoTable) => void
}

/**
 * Counts rows, not tables: two tables with 2 and 3 orders give 5 in the title.
 */
const countRows = (waiting: readonly { rows: readonly unknown[] }[]) =>
  waiting.reduce((count, { rows }) => count + rows.length, 0)

/**
 * Looks at the first row only, so the rows of a table must arrive with the oldest first. Without
 * any row it gives an empty string, which sorts before every real time.
 */
const oldest = ([order]: readonly PendingQrOrder[]) => order?.createdAt ?? ''

/** Tables whose guests wait for an approval of their order, the longest wait first. */
export function QrApprovals({ tables, rowsOfTable, onOpen }: TableListProps<PendingQrOrder>) {
  const now = useNow()
  // Times are compared as text, which matches their order in time only while they share one format
  // with the largest unit first, as ISO strings in the same time zone do. `sort` works in place,
  // so `tablesWith` has to return an array that nobody else relies on.
  const waiting = tablesWith(tables, rowsOfTable).sort((a, b) => oldest(a.rows).localeCompare(oldest(b.rows)))
  if (waiting.length === 0) return null
  return (
    <Notice look="purple" icon={QrCode} isUrgent title={`QR Siparişleri — Onay Bekliyor (${countRows(waiting)})`}>
      <div className="flex flex-wrap gap-2">
        {waiting.map(({ table, rows }) => (
          <TableButton key={table.id} onClick={() => onOpen(table)}>
            {placeOf(table)} {rows.length} talep · {minutesAgoText(oldest(rows), now.getTime())}
          </TableButton>
        ))}
      </div>
    </Notice>
  )
}

/** Tables with a guest's order whose kitchen ticket may not have been printed. */
export function KitchenPrintIssues({ tables, rowsOfTable, onOpen }: TableListProps<KitchenPrintIssue>) {
  // Keeps the order `tablesWith` gives, as no waiting time is shown here. The reasons go into the
  // button's tooltip, one line per ticket, while the button itself shows just their number.
  const waiting = tablesWith(tables, rowsOfTable)
  if (waiting.length === 0) return null
  return (
    <Notice look="amber" icon={Printer} title={`Mutfak Fişi Doğrulanamadı (${countRows(waiting)})`}>
      <div className="flex flex-wrap gap-2">
        {waiting.map(({ table, rows }) => (
          <TableButton
            key={table.id}
            title={rows.map(({ reason }) => kitchenPrintIssueText(reason)).join('\n')}
            onClick={() => onOpen(table)}
          >
            {placeOf(table)} {rows.length} fiş
          </TableButton>
        ))}
      </div>
    </Notice>
  )
}
