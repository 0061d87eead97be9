import { useState } from 'react'
import { appendNotice, cancellationNotice } from '@/features/payments/refundNotice'
import { type CourierOrder, courierOrdersApi, type OrderActionAnswer } from '@/services/api/courierOrders'
import { CourierOrderStatus as Status } from '@/services/enums/courier'
import { Button, type ButtonLook } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { ToneBadge } from '@/ui/ToneBadge'
import { untilAnswered } from '@/ui/tries'
import type { WriteOptions } from '@/ui/useWrite'
import { advance, cancelOrder, canEnd, closeIfChanged, useOrderAction } from '../orderActions'

interface QuestionProps {
  label: string
  look?: ButtonLook['look']
  question: string
  send: WriteOptions<void, OrderActionAnswer>['send']
  done?: string
  failed: string
  notifiesSteps?: boolean
}

/**
 * Asks before it acts. Each button holds its own question, because a table row or dialog has several of them. An open
 * question stays about the order that the user saw, although the list behind it is fetched again.
 */
function AskingButton({ size = 'sm', ...question }: QuestionProps & { size?: ButtonLook['size'] }) {
  const [asked, ask] = useState<QuestionProps | null>(null)
  return (
    <>
      <Button look={question.look ?? 'secondary'} size={size} onClick={() => ask(question)}>
        {question.label}
      </Button>
      {asked && <Question {...asked} onClose={() => ask(null)} />}
    </>
  )
}

/**
 * A component of its own: a list has hundreds of buttons, and a write hook in each of them would slow the list down.
 */
function Question({ label, look, question, onClose, ...write }: QuestionProps & { onClose: () => void }) {
  const action = useOrderAction<void>({
    ...write,
    onClose,
    onFailed: error => closeIfChanged(error, onClose),
  })
  return (
    <ConfirmDialog
      type={look === 'risky' ? 'danger' : 'warning'}
      title={label}
      message={question}
      lockWhileLoading
      isLoading={action.isPending}
      onConfirm={() => action.run()}
      onClose={onClose}
    />
  )
}

interface OrderButtonProps {
  order: CourierOrder
}

/** Sends the order to the kitchen. Shows a badge if it is already there. */
export function KitchenButton({
  order: { id, status, kitchenDocumentId },
  size,
}: OrderButtonProps & { size?: ButtonLook['size'] }) {
  if (kitchenDocumentId) return <ToneBadge tone="amber">Mutfakta</ToneBadge>
  if (!canEnd(status)) return null
  return (
    <AskingButton
      label="Mutfağa Gönder"
      size={size}
      question="Sipariş mutfağa gönderilsin mi? (Mutfak ekranında görünecek)"
      send={(_, write) =>
        untilAnswered(sender => courierOrdersApi.sendOrderToKitchen(id, write.idempotencyKey, sender))
      }
      done="Sipariş mutfağa gönderildi."
      failed="Sipariş mutfağa gönderilemedi."
      notifiesSteps={false}
    />
  )
}

/** Offers the order to all couriers who are online. */
export const PoolButton = ({ order, label = 'Havuza Gonder' }: OrderButtonProps & { label?: string }) =>
  order.status === Status.Pending && (
    <AskingButton
      label={label}
      question="Sipariş havuza gönderilsin mi? Çevrimiçi ve aktif tüm kuryeler (kadro ve serbest) bildirim alacak ve siparişi kabul edebilecek."
      send={() => advance(order, Status.SearchingCourier)}
      failed="Sipariş havuza gönderilemedi."
    />
  )

export const CancelButton = ({ order }: OrderButtonProps) =>
  canEnd(order.status) && (
    <AskingButton
      label="İptal"
      look="risky"
      question={appendNotice('Siparişi iptal etmek istediğinize emin misiniz?', cancellationNotice(order))}
      send={(_, write) => cancelOrder(order, 'Kullanıcı tarafından iptal edildi', write)}
      failed="Sipariş iptal edilemedi."
    />
  )
