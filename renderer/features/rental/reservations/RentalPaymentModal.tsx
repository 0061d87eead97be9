/*
 * Records a payment on a reservation. The reservation passed in supplies the remaining amount
 * shown beside the input and the limit above which the user is asked to confirm. The form then
 * goes to the server through useWrite with an idempotency key, so the values must stay the same
 * between an attempt and its retry.
 */
import { useState } from 'react'
import { type RentalPayment, type RentalReservation, rentalReservationsApi } from '@/services/api/rentacar'
import { toSelectOptions } from '@/services/enums/options'
import { RENTAL_PAYMENT_METHOD_LABELS, RentalPaymentMethod } from '@/services/enums/rentacar'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'
import { formatTlPlain, sumMoney } from '@/utils/money'
import { amountDue } from './reservationActions'

interface RentalPaymentModalProps {
  reservation: RentalReservation
  onClose: () => void
}

export function RentalPaymentModal({ reservation, onClose }: RentalPaymentModalProps) {
  // Names 'money' besides 'vehicles' as changed, because a payment affects more than the
  // reservation.
  const save = useWrite({
    send: (payment: RentalPayment, { idempotencyKey }) =>
      rentalReservationsApi.addPayment(reservation.id, payment, idempotencyKey),
    changes: ['vehicles', 'money'],
    done: 'Ödeme eklendi',
    failed: 'Ödeme eklenirken hata oluştu',
    onClose,
  })
  // Fixed when the dialog opens: with a later minute, the retry after a lost answer would count as another payment.
  const [openedAt] = useState(() => formatTime(new Date(), 'yyyy-MM-ddTHH:mm'))
  // Computed from the reservation as passed in, so an outdated one would give a wrong remainder
  // and a wrong limit.
  const due = amountDue(reservation)
  const form = useForm({
    initialValues: {
      amount: 0,
      paymentDate: openedAt,
      paymentMethod: RentalPaymentMethod.Cash,
      notes: '',
    },
    // Returning nothing lets the payment through; returning an object asks the user first. It is a
    // question and not a refusal, so a larger amount can still be saved.
    doubt({ amount }) {
      const { grandTotal, securityDeposit, paidAmount } = reservation
      // The security deposit counts towards the limit, so collecting it along with the rent raises
      // no question. With a total of 3000, a deposit of 2000 and 1000 paid the limit is 4000: 4000
      // passes, 4000.01 asks. The message quotes amountDue, which is worked out separately from
      // this limit.
      if (amount <= sumMoney([grandTotal, securityDeposit, -paidAmount])) return
      return {
        title: 'Tutarı Kontrol Edin',
        message: `Kalan ${formatTlPlain(due)}, girilen ${formatTlPlain(amount)}. Yine de eklensin mi?`,
        confirmText: 'Ekle',
      }
    },
    // Notes are taken out of the spread so that an empty text goes out as undefined; the other
    // fields are sent as entered.
    onSubmit: ({ notes, ...payment }) => save.run({ ...payment, notes: notes || undefined }),
  })
  return (
    <RecordDialog
      isFinal
      title="Ödeme Ekle"
      showCloseButton={false}
      submitLabel="Ekle"
      savingLabel="..."
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField
          label="Tutar (TL)"
          required
          action={<span className="text-muted text-sm tabular-nums">Kalan {formatTlPlain(due)}</span>}
        >
          <MoneyInput emptyWhenZero placeholder="0" {...numberField(form, 'amount')} />
        </FormField>
        <FormField label="Tarih" required>
          <DateInput type="datetime-local" {...form.control('paymentDate')} />
        </FormField>
        <FormField label="Yöntem">
          <SelectInput
            options={toSelectOptions(RENTAL_PAYMENT_METHOD_LABELS)}
            {...form.field('paymentMethod')}
            onChange={form.handleNumberChange('paymentMethod')}
          />
        </FormField>
        <FormField label="Not">
          <TextInput {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
