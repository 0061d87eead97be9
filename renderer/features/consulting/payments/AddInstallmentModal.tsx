/*
 * Dialog form for adding one installment to a consulting case. The form checks the amount and
 * hands the cleaned values to the write, which sends them with an idempotency key and names the
 * cases data as changed. The currency of the case only labels the amount field and is not part of
 * what is sent.
 */
import { type ConsultingCase, consultingPaymentsApi } from '@/services/api/consulting'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { consultingErrorText } from '../errorText'
import { amountLabel } from '../typeCurrency'
import { PlannedFee } from './plannedFee'

type Installment = Parameters<typeof consultingPaymentsApi.create>[0]

export function AddInstallmentModal({ detail, onClose }: { detail: ConsultingCase; onClose: () => void }) {
  const { id: caseId, currency } = detail
  const add = useWrite({
    send: (installment: Installment, { idempotencyKey }) => consultingPaymentsApi.create(installment, idempotencyKey),
    changes: ['cases'],
    done: 'Taksit eklendi',
    failed: 'Taksit eklenemedi',
    errorText: consultingErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: { amount: null as number | null, dueDate: toLocalIsoDate(new Date()), description: '' },
    // Null (an empty field) and 0 are both falsy, so one test gives the same message for both.
    refuse: ({ amount }) => (amount ? undefined : 'Tutar sıfırdan büyük olmalıdır'),
    // The case id comes from the record, not from the form. A description of only spaces trims to
    // an empty string and is then sent as undefined.
    onSubmit: ({ amount, dueDate, description }) =>
      add.run({ caseId, amount: amount ?? 0, dueDate, description: description.trim() || undefined }),
  })
  return (
    <RecordDialog isFinal title="Taksit Ekle" form={form} save={add} onClose={onClose}>
      <PlannedFee detail={detail} />
      <div className="space-y-4">
        <FormField label={amountLabel('Tutar', currency)} required>
          <MoneyInput {...form.control('amount')} />
        </FormField>
        <FormField label="Vade" required>
          <DateInput looks="ahead" {...form.control('dueDate')} />
        </FormField>
        <FormField label="Açıklama">
          <TextInput {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
