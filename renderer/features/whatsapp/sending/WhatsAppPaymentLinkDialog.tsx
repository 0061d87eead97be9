/*
 * Lists the unpaid payment links of a conversation's customer and sends the chosen one over
 * WhatsApp. A press on a listed link and the creation of a new link both end in `send.run` with
 * the link's id, so they share one pending state, one error display and one way of closing. While
 * a sending is pending, the modal is locked and the buttons for creating and sending are disabled.
 * A failure arrives either as an answer with `isSuccess` false or as an error, and both fill
 * `failed`, which is shown above the list.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { FailedDelivery, type FailedSending, failedSendingOf } from '@/features/payments/FailedDelivery'
import { NewPaymentLinkModal } from '@/features/payments/NewPaymentLinkModal'
import { type PaymentLink, pendingPaymentLinksQuery } from '@/services/api/paymentLinks'
import { type WhatsAppConversation, whatsAppApi } from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { Button } from '@/ui/Button'
import { Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { factsIn, ifKnown } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { formatMoney } from '@/utils/money'
import { formatPhoneDisplay } from '@/utils/phones'
import { refreshThread } from '../inbox/conversationCache'

interface WhatsAppPaymentLinkDialogProps {
  conversation: WhatsAppConversation
  onClose: () => void
}

/** Sends the customer of a conversation an unpaid payment link, or a new one. */
export function WhatsAppPaymentLinkDialog({ conversation, onClose }: WhatsAppPaymentLinkDialogProps) {
  const { id, customerId, customerName, customerPhone } = conversation
  const client = useQueryClient()
  const [isCreating, setCreating] = useState(false)
  // Filled from `onDone` for a delivery that was answered but failed, and from `onFailed` for a
  // request that ended in an error.
  const [failed, setFailed] = useState<FailedSending | null>(null)
  // The dialog for a new link builds its `seen` from this same query and the same two arguments.
  // Change them together, or it would compare against a list that the user isn't looking at.
  const links = useQuery(pendingPaymentLinksQuery(customerId, customerPhone))
  // `finally` hands the answer or the error on unchanged, so the callbacks below still receive it.
  // `void` means that the sending doesn't wait for the refresh.
  const send = useWrite({
    // Refreshes the conversation after a lost answer too: there the user sees whether the link was sent.
    send: (paymentLinkId: string, { idempotencyKey }) =>
      whatsAppApi
        .sendPaymentLink({ paymentLinkId, phone: customerPhone }, idempotencyKey)
        .finally(() => void refreshThread(client, id)),
    changes: ['money'],
    failed: 'Ödeme linki gönderilemedi',
    errorText: whatsAppErrorText,
    // An answered request isn't yet a delivered message: the answer can carry `isSuccess` false. A
    // missing answer or flag counts as success here.
    onDone(delivery) {
      if (delivery?.isSuccess === false) {
        setFailed(delivery)
        toast.error(delivery.errorMessage || 'Gönderim başarısız oldu')
      } else toast.success('Ödeme linki WhatsApp üzerinden gönderildi')
    },
    // For a failed delivery the left side is true, so `onClose` is skipped and the dialog stays
    // open with the error. The test must match the one in `onDone`, or a success toast could
    // appear over an open dialog.
    onClose: delivery => delivery?.isSuccess === false || onClose(),
    onFailed: error => setFailed(failedSendingOf(error)),
  })

  return (
    <Modal
      title="Ödeme Linki Gönder"
      subtitle={customerName || formatPhoneDisplay(customerPhone)}
      size="lg"
      isLocked={send.isPending}
      onClose={onClose}
    >
      <div className="space-y-4">
        {failed && <FailedDelivery errorMessage={failed.errorMessage} />}
        <Button icon={Plus} className="w-full" disabled={send.isPending} onClick={() => setCreating(true)}>
          Yeni Ödeme Linki Oluştur
        </Button>
        <section>
          <h3 className="mb-2 font-semibold">Bekleyen Linkler</h3>
          <QueryView
            query={links}
            loading={<p className="text-faint">Yükleniyor...</p>}
            errorText={whatsAppErrorText(links.error, 'Ödeme linkleri yüklenemedi')}
            empty={<p className="text-faint">Bu müşteri için bekleyen ödeme linki yok</p>}
          >
            {rows => <PendingLinks links={rows} isSending={send.isPending} onSend={send.run} />}
          </QueryView>
        </section>
        <p className="text-muted text-sm">
          24 saatlik pencere kapalıysa sistem yapılandırılmış onaylı şablonu kullanır. Şablon tanımlı değilse gönderim
          başarısız olur.
        </p>
      </div>
      {isCreating && (
        <NewPaymentLinkModal
          prefill={{
            customerId: customerId ?? undefined,
            customerName: customerName ?? undefined,
            customerPhone,
          }}
          // Two colleagues must not both create the link for which the customer has asked.
          seen={ifKnown(factsIn(pendingPaymentLinksQuery(customerId, customerPhone), all => all.map(link => link.id)))}
          onClose={() => setCreating(false)}
          onCreated={link => send.run(link.id)}
        />
      )}
    </Modal>
  )
}

interface PendingLinksProps {
  links: readonly PaymentLink[]
  /**
   * Disables the buttons of all rows, since they share one write.
   */
  isSending: boolean
  onSend: (paymentLinkId: string) => void
}

const PendingLinks = ({ links, isSending, onSend }: PendingLinksProps) => (
  <ul className="divide-y divide-line">
    {links.map(({ id, amount, currency, description }) => (
      <li key={id} className="flex items-center gap-3 py-2">
        <div className="mr-auto min-w-0">
          <p className="font-medium tabular-nums">{formatMoney(amount, { unit: currency })}</p>
          <p className="truncate text-muted text-sm" title={description ?? undefined}>
            {description || 'Açıklama yok'}
          </p>
        </div>
        <Button size="sm" disabled={isSending} onClick={() => onSend(id)}>
          Gönder
        </Button>
      </li>
    ))}
  </ul>
)
