/*
 * Shows the orders that guests of one table have sent by QR code and lets the waiter approve or
 * reject each. What the buttons allow depends on three things: the state of the order, whether the
 * table is open, and whether an approval is under way. Approval runs straight from the list
 * through `useGuestOrderApproval`, while rejection goes through a dialog of its own.
 */
import { QrCode } from 'lucide-react'
import { useState } from 'react'
import { isTableOpenStatus, minutesAgoText, qrApprovalState } from '@/alerts/qr/pending'
import type { PendingQrOrder } from '@/services/api/restoQrOrders'
import type { RestoTable } from '@/services/api/restoTables'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { useNow } from '@/ui/useNow'
import { formatTlPrice } from '@/utils/money'
import { RejectGuestOrderDialog } from './RejectGuestOrderDialog'
import { useGuestOrderApproval } from './useGuestOrderApproval'

/**
 * Keyed by the results of `qrApprovalState`; a new state there needs a label here.
 */
const APPROVE_LABELS = {
  ready: 'Onayla (Mutfağa Gönder)',
  stuck: 'Takıldı – Tekrar Dene',
  processing: 'İşleniyor...',
}

interface GuestOrdersProps {
  table: RestoTable
  orders: readonly PendingQrOrder[]
  printsTicket: boolean
}

/** Guests' orders by QR code that the waiter has to approve before the kitchen gets them. */
export function GuestOrders({ table, orders, printsTicket }: GuestOrdersProps) {
  // One moment serves all orders of a render, so their ages are measured alike.
  const now = useNow()
  // Tells which order shows "Gönderiliyor...". It isn't cleared afterwards, so it means something
  // only together with `approval.isPending`.
  const [approvingId, setApprovingId] = useState<string>()
  // Keeps the order itself, not its id, so the dialog still has its data if the order leaves the
  // list meanwhile.
  const [rejected, setRejected] = useState<PendingQrOrder>()
  // One approval for the whole list: while it is pending, the buttons of all orders are disabled.
  const approval = useGuestOrderApproval(table, printsTicket)
  // A table that isn't open blocks approval only; its orders can still be rejected.
  const isOpen = isTableOpenStatus(table.status)
  const title = `QR Siparişleri — Onay Bekliyor (${orders.length})`
  return (
    <section aria-label={title} className="rounded-lg border border-purple/40 bg-purple-soft p-4">
      <h2 className="mb-2 flex items-center gap-2 font-semibold text-purple-ink">
        <QrCode size={18} aria-hidden className="motion-safe:animate-pulse" />
        {title}
      </h2>
      {!isOpen && (
        <Notice tone="amber" className="mb-2">
          Masa aktif değil. Onaylamak için önce masayı aktif edin ya da talebi reddedin.
        </Notice>
      )}
      <ul className="max-h-96 space-y-2 overflow-y-auto">
        {orders.map(order => {
          // A "processing" order can be neither approved nor rejected. A "stuck" one allows both,
          // so the waiter can get it moving again.
          const state = qrApprovalState(order)
          const isApproving = approval.isPending && approvingId === order.id
          return (
            <li key={order.id} className="rounded-md border border-line bg-raised p-3">
              <GuestOrderTexts order={order} age={minutesAgoText(order.createdAt, now.getTime())} />
              {state === 'stuck' && (
                <Notice tone="amber" className="mt-2">
                  Takıldı — onay yarıda kaldı. Tekrar deneyin ya da reddedin (mutfağa gitmişse eşleştirilir).
                </Notice>
              )}
              <div className="mt-3 flex flex-wrap gap-2">
                <Button
                  className="min-h-11 flex-1"
                  disabled={state === 'processing' || !isOpen || approval.isPending}
                  busy={isApproving && 'Gönderiliyor...'}
                  onClick={() => {
                    setApprovingId(order.id)
                    approval.run(order)
                  }}
                >
                  {APPROVE_LABELS[state]}
                </Button>
                <Button
                  look="secondary"
                  className="min-h-11"
                  disabled={state === 'processing' || approval.isPending}
                  onClick={() => setRejected(order)}
                >
                  Reddet
                </Button>
              </div>
            </li>
          )
        })}
      </ul>
      {rejected && <RejectGuestOrderDialog order={rejected} onClose={() => setRejected(undefined)} />}
    </section>
  )
}

/**
 * An order without a `displayName` shows its age alone, since `filter(Boolean)` drops empty parts
 * before the dot is put between them. Notes of single dishes stand under their line, the note for
 * the whole order below the list.
 */
const GuestOrderTexts = ({ order, age }: { order: PendingQrOrder; age: string }) => (
  <>
    <p className="flex justify-between gap-2 font-medium">
      <span>{[age, order.displayName].filter(Boolean).join(' · ')}</span>
      <span className="tabular-nums">{formatTlPrice(order.subTotal)}</span>
    </p>
    <ul className="mt-1">
      {order.lines.map(({ name, quantity, note }, index) => (
        <li key={index}>
          {quantity}× {name}
          {note && <p className="text-amber-ink text-sm">Not: {note}</p>}
        </li>
      ))}
    </ul>
    {order.customerNote && <p className="mt-1 text-amber-ink text-sm">Sipariş notu: {order.customerNote}</p>}
  </>
)
