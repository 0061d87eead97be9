/*
 * Records an expense on a credit card, optionally in instalments. The credit left is worked out
 * once from the limit and the debt, then serves as the upper bound of the amount, in the error
 * text and in the subtitle. The form holds what the inputs need, and onSubmit converts it into the
 * expense that is sent.
 */
import { type CardExpense, type CreditCard, creditCardsApi } from '@/services/api/creditCards'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { toLocalIsoDate } from '@/utils/days'
import { formatCardMoney } from './cardMoney'
import { creditLeft } from './usage'

/**
 * The values are strings because the select works with text. onSubmit turns the chosen one back
 * into a number.
 */
const INSTALLMENTS = [1, 2, 3, 6, 9, 12].map(count => ({
  value: String(count),
  label: count === 1 ? 'Tek Çekim' : `${count} Taksit`,
}))

export function RecordCardExpenseModal({ card, onClose }: { card: CreditCard; onClose: () => void }) {
  // Negative when the debt exceeds the limit: 10,000 less 12,000 leaves -2,000. The maximum then
  // lies below the minimum of 0.01, so no amount passes. The error text shows 0 in that case,
  // while the subtitle shows the negative figure.
  const left = creditLeft(card)
  const save = useWrite({
    // The key marks repeated requests for the same expense, so that they needn't be booked twice.
    send: (expense: CardExpense, { idempotencyKey }) => creditCardsApi.recordExpense(card.id, expense, idempotencyKey),
    changes: ['money'],
    done: 'Harcama kaydedildi',
    failed: 'Harcama kaydedilemedi',
    onClose,
  })
  const form = useForm({
    initialValues: {
      amount: null as number | null,
      transactionDate: toLocalIsoDate(new Date()),
      merchantName: '',
      installments: '1',
      description: '',
    },
    validationRules: {
      amount: [
        validators.required("Tutar 0'dan büyük olmalıdır"),
        validators.min(0.01, "Tutar 0'dan büyük olmalıdır"),
        validators.max(left, `Kullanılabilir limit ${formatCardMoney(Math.max(0, left))}`),
      ],
      transactionDate: [validators.required('Tarih seçin')],
    },
    // A single payment is sent without a count: '1' becomes undefined, while '6' becomes 6. Empty
    // texts are left undefined too.
    onSubmit: ({ amount, transactionDate, merchantName, installments, description }) =>
      save.run({
        amount: amount ?? 0,
        transactionDate,
        description: description || undefined,
        merchantName: merchantName || undefined,
        installmentCount: Number(installments) > 1 ? Number(installments) : undefined,
      }),
  })
  return (
    <RecordDialog
      isFinal
      title="Harcama Kaydet"
      subtitle={`${card.name} - Kullanılabilir: ${formatCardMoney(left)}`}
      submitLook="danger"
      save={save}
      form={form}
      noValidate
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Tutar" required error={form.errors.amount}>
          <MoneyInput placeholder="0,00" {...form.control('amount')} />
        </FormField>
        <FormField label="Tarih" required error={form.errors.transactionDate}>
          <DateInput {...form.control('transactionDate')} />
        </FormField>
        <FormField label="İşyeri">
          <TextInput placeholder="Örn: Market, Restoran" {...form.field('merchantName')} />
        </FormField>
        <FormField label="Taksit Sayısı">
          <SelectInput options={INSTALLMENTS} {...form.field('installments')} />
        </FormField>
        <FormField label="Açıklama">
          <TextInput {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
