/*
 * Presents the payments and orders taken offline that couldn't be saved. Lost and unreadable
 * entries share one item at the top, followed by one item for each failed bill. It keeps no state:
 * the buttons act on the offline store, and an item goes away when the props no longer contain it.
 */
import { TriangleAlert } from 'lucide-react'
import { confirmLosses } from '@/services/offline/losses'
import { confirmFailedWrite } from '@/services/offline/quarantine'
import { requeueQuarantinedOps } from '@/services/offline/sync'
import { Button } from '@/ui/Button'
import { type FailedBill, lossText } from './unbooked'

interface FailedBillsProps {
  bills: readonly FailedBill[]
  lostCount: number
  unreadableCount: number
}

/** Covers a part of every screen until the user has confirmed each entry. */
export function FailedBills({ bills, lostCount, unreadableCount }: FailedBillsProps) {
  // Both counts come without details, so one text and one confirmation cover them. The heading
  // still adds them up: 2 bills, 1 lost and 1 unreadable entry read as 4 operations above a list
  // of 3 items.
  const losses = lossText({ lostCount, unreadableCount })
  // The idempotency key names the bill to both of its buttons. Confirming is offered for every
  // bill, sending again just for those marked canSendAgain.
  return (
    <section
      role="alert"
      aria-label="Kaydedilemeyen ödeme ve siparişler"
      className="fixed inset-x-4 top-14 z-40 mx-auto max-h-[60vh] max-w-2xl overflow-y-auto rounded-lg border-2 border-red bg-raised p-4 shadow-dialog"
    >
      <h2 className="flex items-center gap-2 font-semibold text-red-ink">
        <TriangleAlert size={20} aria-hidden />
        Bağlantı yokken alınan {bills.length + lostCount + unreadableCount} işlem kaydedilemedi
      </h2>
      <ul className="divide-y divide-line">
        {losses && (
          <li className="flex flex-wrap items-center gap-3 py-3">
            <p className="min-w-0 flex-1 basis-72 whitespace-pre-line">{losses}</p>
            <Button className="min-h-11" onClick={confirmLosses}>
              Anlaşıldı
            </Button>
          </li>
        )}
        {bills.map(({ idempotencyKey, title, reason, advice, canSendAgain }) => (
          <li key={idempotencyKey} className="flex flex-wrap items-center gap-3 py-3">
            <div className="min-w-0 flex-1 basis-72">
              <p className="font-semibold wrap-anywhere">{title}</p>
              <p className="text-red-ink wrap-anywhere">{reason}</p>
              <p className="text-muted text-sm">{advice}</p>
            </div>
            {canSendAgain && (
              <Button look="secondary" className="min-h-11" onClick={() => requeueQuarantinedOps(idempotencyKey)}>
                Tekrar Gönder
              </Button>
            )}
            <Button className="min-h-11" onClick={() => confirmFailedWrite(idempotencyKey)}>
              Anlaşıldı
            </Button>
          </li>
        ))}
      </ul>
    </section>
  )
}
