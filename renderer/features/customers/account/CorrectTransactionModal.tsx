/*
 * Edits the amount, date and description of an existing account entry and asks for a reason. The
 * form is filled from the entry, checked against it and turned into a request by the helpers in
 * corrections, then sent by the write that the dialog shares with the form. On success the caller
 * gets the updated entry through onCorrected. Payment methods are listed for payments and refunds,
 * but just for reading.
 */
import { Info } from 'lucide-react'
import {
  type AccountPaymentDetail,
  type CorrectTransactionRequest,
  type CustomerAccountTransaction,
  customerAccountApi,
} from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import { CustomerAccountEntryType } from '@/services/enums/customers'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { LengthCounter } from '@/ui/LengthCounter'
import { MoneyInput } from '@/ui/MoneyInput'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import type { SeenFacts } from '@/ui/seenFacts'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import {
  CORRECTION_DESCRIPTION_MAX,
  CORRECTION_REASON_MAX,
  correctionErrorMessage,
  correctionRefusal,
  initialCorrectionForm,
  toCorrectionRequest,
} from './corrections'

interface CorrectTransactionModalProps {
  customer: Customer
  /**
   * The entry as it stood before the correction. The starting values, the check for changes and
   * the request are all worked out against it.
   */
  entry: CustomerAccountTransaction
  /** The amount. */
  seen: SeenFacts<unknown>
  onClose: () => void
  /** Gets the corrected entry. */
  onCorrected: (entry: CustomerAccountTransaction) => void
}

export function CorrectTransactionModal({ customer, entry, seen, onClose, onCorrected }: CorrectTransactionModalProps) {
  const correct = useWrite({
    send: (request: CorrectTransactionRequest) => customerAccountApi.correctTransaction(customer.id, entry.id, request),
    seen,
    changes: ['money'],
    done: 'Cari hareket düzeltildi',
    failed: 'Cari hareket düzeltilemedi',
    errorText: correctionErrorMessage,
    // The response is laid over the old entry, so fields it leaves out keep their old values: a
    // response with just an amount of 90 still yields an entry with its type name and description.
    // An empty response becomes {}, and the entry is passed on as it was.
    onDone(data) {
      onCorrected({ ...entry, ...(data || {}) })
    },
    onClose,
  })
  const form = useForm({
    initialValues: initialCorrectionForm(entry),
    // Gives the text that blocks submitting, or undefined when the correction may go out. The
    // entry is needed because a form that changes nothing is refused too.
    refuse: values => correctionRefusal(values, entry),
    // The entry supplies the original time: while the day stays the same its full timestamp is
    // sent back, and a newly chosen day is sent as a bare date such as 2026-03-05.
    onSubmit: values => correct.run(toCorrectionRequest(values, entry)),
  })
  // Decides whether the list of payment methods appears. A charge, for example, is neither a
  // payment nor a refund, so the section is left out; a payment without details still gets the
  // section, with a dash in it.
  const movesMoney = [CustomerAccountEntryType.Payment, CustomerAccountEntryType.Refund].includes(entry.type)
  return (
    <RecordDialog
      title="Cari Hareketi Düzelt"
      subtitle={`${customer.fullName} · ${entry.typeName}`}
      size="lg"
      cancelLabel="Vazgeç"
      form={form}
      save={correct}
      onClose={onClose}
    >
      <Notice tone="blue" className="mb-4 flex items-center gap-2">
        <Info size={16} aria-hidden className="shrink-0" />
        Bakiye zinciri yeniden hesaplanır; işlem kaydedilir.
      </Notice>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Tutar (₺)" required hint={`Mevcut: ${formatMoney(entry.amount)}`}>
          <MoneyInput placeholder="0,00" {...form.control('amount')} />
        </FormField>
        <FormField label="İşlem Tarihi" required>
          <DateInput {...form.control('transactionDate')} />
        </FormField>
        <FormField label="Açıklama" className="cw-sm:col-span-2">
          <TextInput placeholder="Açıklama..." maxLength={CORRECTION_DESCRIPTION_MAX} {...form.field('description')} />
        </FormField>
        {movesMoney && <PaymentMethods details={entry.paymentDetails ?? []} />}
        <FormField
          label="Düzeltme nedeni"
          required
          className="cw-sm:col-span-2"
          hint={<LengthCounter length={form.values.reason.trim().length} max={CORRECTION_REASON_MAX} />}
        >
          <TextArea
            rows={2}
            maxLength={CORRECTION_REASON_MAX}
            placeholder="Neden düzeltiliyor? (3–200 karakter)"
            {...form.field('reason')}
          />
        </FormField>
      </div>
    </RecordDialog>
  )
}

/** Read-only: a correction can't change payment methods. */
const PaymentMethods = ({ details }: { details: AccountPaymentDetail[] }) => (
  <section className="cw-sm:col-span-2">
    <h3 className="mb-1 font-medium text-sm">Ödeme yöntemi / kasa (salt okunur)</h3>
    <ul className="rounded-md bg-sunken px-3 py-2">
      {details.map(({ methodName, cashRegisterName, bankAccountName, reference, amount }, index) => (
        <li key={index} className="flex justify-between gap-4">
          {joined(' · ', methodName, cashRegisterName, bankAccountName, reference)}
          <span className="tabular-nums">{formatMoney(amount)}</span>
        </li>
      ))}
      {details.length === 0 && '-'}
    </ul>
  </section>
)
