import { useState } from 'react'
import type { TableParticipant } from '@/services/api/restoTables'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { formatLira } from '@/utils/money'
import { formatQuantity } from '../order'
import { useOwnMethod } from '../usePaymentChoice'
import { PaidBar } from './PaidBar'
import { ParticipantDue } from './ParticipantDue'
import type { PaymentSummaries } from './partialPayments'
import { isGuest, type ParticipantShare, participantShares, participantSums } from './participantShares'
import type { PaymentProps } from './paymentProps'

interface ParticipantPaymentProps extends PaymentProps {
  participants: readonly TableParticipant[]
  summaries: PaymentSummaries | undefined
}

/** Each guest at the table pays for their own dishes. */
export function ParticipantPayment({ participants, ...props }: ParticipantPaymentProps) {
  const [chosenId, choose] = useState('')
  const choice = useOwnMethod(props.choice)
  const participant = participants.find(({ id }) => id === chosenId)
  if (participants.length === 0)
    return <p className="py-4 text-center text-muted">Bu masaya henüz müşteri eklenmemiş.</p>
  return (
    <div className="space-y-4">
      <FormField label="Müşteri Seç">
        <SelectInput
          className="min-h-11"
          placeholder="Müşteri seçin..."
          options={participants.map(guest => ({
            value: guest.id,
            label: isGuest(guest) ? `${guest.name} (misafir)` : guest.name,
          }))}
          value={participant?.id ?? ''}
          onChange={event => choose(event.target.value)}
        />
      </FormField>
      {participant && <ParticipantBill {...props} choice={choice} participant={participant} />}
    </div>
  )
}

interface ParticipantBillProps extends Omit<ParticipantPaymentProps, 'participants'> {
  participant: TableParticipant
}

function ParticipantBill({ participant, ...props }: ParticipantBillProps) {
  const shares = participantShares(props.bill.orders, participant.id, props.summaries)
  const { due, paid, total } = participantSums(shares)
  if (shares.length === 0) return <p className="text-muted">Bu müşteriye atanmış kalem yok.</p>
  return (
    <>
      <ParticipantLines shares={shares} />
      {total > 0 && (
        <div className="space-y-1">
          <p className="flex justify-between tabular-nums">
            Ödenen{' '}
            <span>
              {formatLira(paid)} / {formatLira(total)}
            </span>
          </p>
          <PaidBar paid={paid} total={total} />
          <p className="font-semibold tabular-nums">Kalan: {formatLira(due)}</p>
        </div>
      )}
      {due > 0 ? (
        <ParticipantDue key={participant.id} {...props} participant={participant} shares={shares} due={due} />
      ) : (
        <p className="text-green-ink">Bu müşterinin tüm kalemleri ödendi.</p>
      )}
    </>
  )
}

const ParticipantLines = ({ shares }: { shares: readonly ParticipantShare[] }) => (
  <ul className="divide-y divide-line">
    {shares
      .flatMap(({ lines }) => lines)
      .map(line => (
        <li key={line.id} className={`flex justify-between gap-3 py-2 ${line.unpaidQuantity > 0 ? '' : 'opacity-60'}`}>
          <span className="min-w-0 wrap-anywhere">
            <span className={line.unpaidQuantity > 0 ? '' : 'line-through'}>{line.name}</span>
            <span className="block text-faint text-sm">
              {line.unpaidQuantity > 0
                ? `${formatQuantity(line.unpaidQuantity)} x ${formatLira(line.pricePerPiece)}`
                : `${formatQuantity(line.quantity)} adet ödendi`}
            </span>
          </span>
          <span className="font-medium tabular-nums">{formatLira(line.due)}</span>
        </li>
      ))}
  </ul>
)
