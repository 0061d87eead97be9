/*
 * Records money received for one installment of a consulting case. The outer component reads the
 * case, picks the installment out of it and adds two values worked out from the whole case; the
 * inner form is rendered with that result. The form proposes an amount, asks for confirmation when
 * the entry is above what the case still owes, and sends the collection with either a cash
 * register or a bank account, depending on the payment method.
 */
import {
  type ConsultingPayment,
  consultingCaseQuery,
  consultingPaymentsApi,
  type PaymentCollectionRequest,
} from '@/services/api/consulting'
import {
  activeBankAccountsQuery,
  activeCashRegistersQuery,
  type BankAccount,
  type CashRegister,
} from '@/services/api/moneyHolders'
import { COLLECTION_METHOD_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { PaymentMethod } from '@/services/enums/payments'
import { ChoiceField } from '@/ui/ChoiceField'
import { DateInput } from '@/ui/DateInput'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { useRecordChoice } from '@/ui/RecordChoice'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { partOf } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { consultingErrorText } from '../errorText'
import { amountLabel } from '../typeCurrency'
import { openFee, planFigures } from './plannedFee'

const METHODS = toSelectOptions(COLLECTION_METHOD_LABELS)
/**
 * The select holds its value as a string, so it is turned into a number before the comparison with
 * the enum.
 */
const isCash = (method: string) => Number(method) === PaymentMethod.Cash

interface CollectPaymentModalProps {
  caseId: string
  paymentId: string
  onClose: () => void
}

/**
 * Takes ids rather than a payment object, so the form works on the installment as read from the
 * case query. The plan figures travel along with the payment because the seen function receives
 * only this picked part, not the whole case.
 */
export const CollectPaymentModal = ({ caseId, paymentId, onClose }: CollectPaymentModalProps) => (
  <EditedRecord
    query={partOf(consultingCaseQuery(caseId), one => {
      // If the case no longer holds this installment, find gives undefined and the && passes it on
      // instead of building a record without an id.
      const payment = one.payments.find(({ id }) => id === paymentId)
      return payment && { ...payment, plan: planFigures(one), openFee: openFee(one) }
    })}
    seen={({ plan }) => plan}
    title="Tahsilat"
    errorText="Taksit yüklenemedi"
    onClose={onClose}
  >
    {payment => <CollectionForm payment={payment} onClose={onClose} />}
  </EditedRecord>
)

interface CollectionFormProps {
  /** `openFee` is the amount that the customer still owes for the whole case. */
  payment: ConsultingPayment & { openFee: number }
  onClose: () => void
}

function CollectionForm({ payment, onClose }: CollectionFormProps) {
  const { remainingAmount, openFee, currency } = payment
  const money = (amount: number) => formatMoney(amount, { unit: currency })
  const collect = useWrite({
    // A collection changes the money data as well as the cases, so both are named as changed.
    // Adding installments names only the cases.
    send: (collection: PaymentCollectionRequest, { idempotencyKey }) =>
      consultingPaymentsApi.collect(payment.id, collection, idempotencyKey),
    changes: ['cases', 'money'],
    done: 'Tahsilat kaydedildi',
    failed: 'Tahsilat kaydedilemedi',
    errorText: consultingErrorText,
    onClose,
  })
  // The proposed amount is the smaller of the installment balance and the open fee of the case.
  // With 500 left on the installment, a net fee of 900 and 600 already paid, the case owes 300, so
  // 300 is proposed. Without an agreed fee the open fee is infinite and the installment balance
  // wins.
  const form = useForm({
    initialValues: {
      amount: Math.min(remainingAmount || 0, openFee) as number | null,
      paymentDate: toLocalIsoDate(new Date()),
      method: String(PaymentMethod.Cash),
      holderId: '',
      notes: '',
    },
    refuse: ({ amount }) => (amount ? undefined : 'Tahsilat tutarı sıfırdan büyük olmalıdır'),
    // Asks a question instead of refusing, so a higher amount can still be collected. With an open
    // fee of 300, entering 300 passes and 301 asks. An infinite open fee is never exceeded, so the
    // message never has to print it.
    doubt: ({ amount }) =>
      Number(amount) > openFee
        ? {
            title: 'Tutarı Kontrol Edin',
            message: `Dosyanın kalanı ${money(openFee)}, girilen ${money(Number(amount))}. Yine de tahsil edilsin mi?`,
            confirmText: 'Tahsil Et',
          }
        : undefined,
    // The method decides under which key the chosen holder is sent: cashRegisterId for cash,
    // bankAccountId for the others. An empty choice becomes undefined, which matches the
    // placeholders that speak of a default.
    onSubmit: ({ amount, paymentDate, method, holderId, notes }) =>
      collect.run({
        amount: amount ?? 0,
        paymentMethod: Number(method),
        [isCash(method) ? 'cashRegisterId' : 'bankAccountId']: holderId || undefined,
        paymentDate,
        notes: notes.trim() || undefined,
      }),
  })
  const { method } = form.values
  // Register and account fields are separate components, so changing between them mounts a new one
  // with its own query hook.
  const HolderField = isCash(method) ? RegisterField : AccountField
  return (
    <RecordDialog isFinal title="Tahsilat" form={form} save={collect} submitLabel="Tahsil Et" onClose={onClose}>
      <p className="mb-4 rounded-md bg-sunken px-4 py-3">
        {payment.installmentNo}. taksit — bakiye: <strong>{money(remainingAmount)}</strong>
      </p>
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label={amountLabel('Tutar', currency)} required>
          <MoneyInput {...form.control('amount')} />
        </FormField>
        <FormField label="Tarih">
          <DateInput {...form.control('paymentDate')} />
        </FormField>
        <FormField label="Ödeme Yöntemi" required>
          <SelectInput
            options={METHODS}
            value={method}
            onChange={event => {
              // The holder is cleared along with the method, because a register id means nothing
              // in the list of accounts. Without this, the old id would be sent under the other
              // key.
              form.setValue('method', event.target.value)
              form.setValue('holderId', '')
            }}
          />
        </FormField>
        <HolderField {...form.control('holderId')} />
        <FormField label="Not" className="col-span-full">
          <TextInput {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}

interface HolderFieldProps {
  value: string
  onValueChange: (id: string) => void
}

const registerOption = ({ id, name }: CashRegister) => ({ value: id, label: name })
/**
 * An account without a name shows a dash, with the bank name as second label to tell it apart.
 */
const accountOption = ({ id, accountName, bankName }: BankAccount) => ({
  value: id,
  label: accountName || '-',
  subLabel: bankName,
})

/**
 * The hook in the choice prop runs on each render of this component. Keeping it here means that
 * the registers are queried only while cash is selected.
 */
const RegisterField = ({ value, onValueChange }: HolderFieldProps) => (
  <ChoiceField
    label="Kasa"
    placeholder="Kasa seçin (varsayılan)"
    choice={useRecordChoice(activeCashRegistersQuery(), value, registerOption)}
    onChange={onValueChange}
  />
)

const AccountField = ({ value, onValueChange }: HolderFieldProps) => (
  <ChoiceField
    label="Banka Hesabı"
    placeholder="Banka hesabı seçin (varsayılan)"
    choice={useRecordChoice(activeBankAccountsQuery(), value, accountOption)}
    onChange={onValueChange}
  />
)
