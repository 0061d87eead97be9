import { courierAccountingApi } from '@/services/api/courierPayments'
import { CourierTransactionType, COURIER_TRANSACTION_TYPE_LABELS as LABELS } from '@/services/enums/courierFinance'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'

const { ManualExpense, ManualIncome } = CourierTransactionType
const TYPES = [ManualExpense, ManualIncome].map(type => ({ value: String(type), label: LABELS[type] }))

/** Enters an income or expense of the deliveries that no order or payment records. */
export function ManualEntryDialog({ onClose }: { onClose: () => void }) {
  const save = useWrite({
    send: courierAccountingApi.createManualTransaction,
    changes: ['couriers'],
    failed: 'Islem eklenirken bir hata olustu.',
    onClose,
  })
  const form = useForm({
    initialValues: { transactionType: String(ManualExpense), amount: 0 as number | null, description: '' },
    validationRules: { amount: [validators.required(), validators.min(0.01)] },
    onSubmit: ({ transactionType, amount, description }) =>
      save.run({ transactionType: Number(transactionType), amount: amount ?? 0, description }),
  })
  return (
    <RecordDialog isFinal title="Manuel Islem Ekle" cancelLabel="Iptal" form={form} save={save} onClose={onClose}>
      <div className="space-y-4">
        <FormField label="Islem Tipi" required>
          <SelectInput options={TYPES} {...form.field('transactionType')} />
        </FormField>
        <FormField label="Tutar (TL)" required error={form.errors.amount}>
          <MoneyInput emptyWhenZero {...form.control('amount')} />
        </FormField>
        <FormField label="Aciklama" required>
          <TextArea rows={3} placeholder="Islem aciklamasi..." {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
