/*
 * Records a payment to a supplier. The form starts with the supplier's balance, today's date and
 * cash; the method then decides which holder of money is asked for and whether a receipt number
 * can be entered. Field rules cover the amount and the date, and a separate check covers the bank
 * account. On submit the form's strings are turned into the typed payment, with empty texts left
 * out.
 */
import { MoneyHolderChoice } from '@/features/payments/MoneyHolderChoice'
import { type SupplierPayment, supplierAccountApi } from '@/services/api/supplierAccounts'
import type { Supplier } from '@/services/api/suppliers'
import { PaymentMethod, paymentMethodOptions } from '@/services/enums/payments'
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
import { formatMoney } from '@/utils/money'

/**
 * Select values are strings, so the enum's numbers are converted here and compared as strings
 * below. `onSubmit` turns the chosen one back into a number.
 */
const CASH = String(PaymentMethod.Cash)
const TRANSFER = String(PaymentMethod.BankTransfer)
const METHODS = paymentMethodOptions().map(({ value, label }) => ({ value: String(value), label }))

const INVALID_AMOUNT = 'Geçerli bir tutar giriniz'

/** "Tedarikçiye Ödeme": cash out of a till, or a card payment or transfer out of a bank account. */
export function SupplierPaymentModal({ supplier, onClose }: { supplier: Supplier; onClose: () => void }) {
  // The idempotency key travels with the payment, so that a repeated request can be recognised as
  // the same payment. The 'money' tag is one that the supplier list and the account entries show.
  const pay = useWrite({
    send: (payment: SupplierPayment, { idempotencyKey }) =>
      supplierAccountApi.makePayment(supplier.id, payment, idempotencyKey),
    changes: ['money'],
    done: 'Ödeme başarıyla kaydedildi',
    failed: 'Ödeme kaydedilirken hata oluştu',
    onClose,
  })
  // A balance of 1250.50 is prefilled as the full debt. A balance of 0 or -40 is prefilled too,
  // but fails the minimum of 0.01 until another amount is entered. The cast widens the type so
  // that the amount can also be null.
  const form = useForm({
    initialValues: {
      amount: supplier.balance as number | null,
      paymentDate: toLocalIsoDate(new Date()),
      method: CASH,
      cashRegisterId: '',
      bankAccountId: '',
      description: '',
      referenceNo: '',
    },
    validationRules: {
      amount: [validators.required(INVALID_AMOUNT), validators.min(0.01, INVALID_AMOUNT)],
      paymentDate: [validators.required('Ödeme tarihini seçin')],
    },
    // Card payments and transfers both need a bank account. Cash passes even without a till, which
    // then goes out as undefined.
    refuse: ({ method, bankAccountId }) =>
      method !== CASH && !bankAccountId ? 'Banka hesabı seçimi zorunludur' : undefined,
    // The fallback to 0 is there for the type, since an empty amount breaks the required rule. A
    // receipt number typed before switching away from transfer stays in the form but isn't sent:
    // the condition gives false, which becomes undefined.
    onSubmit: ({ amount, paymentDate, method, cashRegisterId, bankAccountId, description, referenceNo }) =>
      pay.run({
        amount: amount ?? 0,
        paymentDate,
        paymentMethod: Number(method),
        cashRegisterId: cashRegisterId || undefined,
        bankAccountId: bankAccountId || undefined,
        description: description || undefined,
        referenceNo: (method === TRANSFER && referenceNo) || undefined,
      }),
  })
  // Changing the method empties both the till and the bank account, so a payment can't carry the
  // holder that was picked for the former method.
  const { method } = form.values
  return (
    <RecordDialog
      isFinal
      title="Tedarikçiye Ödeme"
      submitLabel="Ödemeyi Kaydet"
      form={form}
      save={pay}
      noValidate
      onClose={onClose}
    >
      <div className="space-y-4">
        <p className="rounded-md bg-sunken px-4 py-3">
          <span className="text-faint text-sm">Tedarikçi</span> <strong className="block">{supplier.name}</strong>
          <span className="text-red-ink tabular-nums">Borç: {formatMoney(supplier.balance)}</span>
        </p>
        <FormField label="Tutar" required error={form.errors.amount}>
          <MoneyInput placeholder="0,00" {...form.control('amount')} />
        </FormField>
        <FormField label="Ödeme Tarihi" required error={form.errors.paymentDate}>
          <DateInput {...form.control('paymentDate')} />
        </FormField>
        <FormField label="Ödeme Yöntemi" required>
          <SelectInput
            options={METHODS}
            value={method}
            onChange={event => form.setValues({ method: event.target.value, cashRegisterId: '', bankAccountId: '' })}
          />
        </FormField>
        <MoneyHolderChoice
          isCash={method === CASH}
          needsAccount
          accountTexts={{ label: 'Banka Hesabı', none: 'Hesap seçiniz' }}
          value={form.values}
          onChange={form.setValues}
        />
        <FormField label="Açıklama">
          <TextInput placeholder="Opsiyonel" {...form.field('description')} />
        </FormField>
        {method === TRANSFER && (
          <FormField label="Dekont No">
            <TextInput {...form.field('referenceNo')} />
          </FormField>
        )}
      </div>
    </RecordDialog>
  )
}
