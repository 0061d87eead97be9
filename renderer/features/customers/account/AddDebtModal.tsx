/*
 * Adds a debt to one customer's account from a dialog with an amount, a date and a description.
 * The component builds a write and a form and hands both to the dialog: submitting the form passes
 * its values to the write, which calls the API. The write is tagged 'money', the same tag that the
 * account's entry and correction queries declare in their options.
 */
import { type ChargeRequest, customerAccountApi } from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { toLocalIsoDate } from '@/utils/days'

interface DebtForm {
  amount: number | null
  transactionDate: string
  description: string
}

export function AddDebtModal({ customer, onClose }: { customer: Customer; onClose: () => void }) {
  const charge = useWrite({
    send: (data: ChargeRequest, { idempotencyKey }) => customerAccountApi.charge(customer.id, data, idempotencyKey),
    changes: ['money'],
    failed: 'Borç eklenemedi',
    onClose,
  })
  // The amount starts as null, not 0, so a new form holds no amount yet; 0.01 is the smallest
  // value that passes.
  const form = useForm<DebtForm>({
    initialValues: { amount: null, transactionDate: toLocalIsoDate(new Date()), description: '' },
    validationRules: {
      amount: [validators.min(0.01, 'Geçerli bir tutar giriniz')],
      description: [validators.required('Açıklama giriniz')],
    },
    // The form's amount may be null, so 0 stands in to give the request a number. A description
    // typed as ' Kapora ' is sent as 'Kapora', and a cleared date goes out as undefined instead of
    // empty text.
    onSubmit: ({ amount, transactionDate, description }) =>
      charge.run({
        amount: amount ?? 0,
        description: description.trim(),
        transactionDate: transactionDate || undefined,
      }),
  })
  return (
    <RecordDialog
      title="Borç Ekle"
      subtitle={customer.fullName}
      submitLabel="Borç Ekle"
      form={form}
      save={charge}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Tutar (TL)" required error={form.errors.amount}>
          <MoneyInput placeholder="0,00" {...form.control('amount')} />
        </FormField>
        <FormField label="İşlem Tarihi">
          <DateInput {...form.control('transactionDate')} />
        </FormField>
        <FormField label="Açıklama" required error={form.errors.description}>
          <TextInput placeholder="Borç açıklaması..." {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
