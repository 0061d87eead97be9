/*
 * Shows the form for a new income or expense and sends it. The chosen type decides which
 * categories are offered, and the payment method decides between cash register and bank account,
 * so changing either clears the choice that depended on it. On submit the values pass the refusal
 * from newTransaction, are converted there into a request and go out through the write. Owners can
 * also assign an employee; for others that field is absent and the date field gets the limits from
 * staffTransactionDays.
 */
import { useQuery } from '@tanstack/react-query'
import { MoneyHolderChoice } from '@/features/payments/MoneyHolderChoice'
import { allStaffQuery } from '@/services/api/staff'
import { transactionCategoriesQuery, transactionsApi } from '@/services/api/transactions'
import { PaymentMethod, paymentMethodOptions } from '@/services/enums/payments'
import { TransactionType } from '@/services/enums/salon'
import { staffName } from '@/services/staffName'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import {
  type NewTransactionValues,
  newTransactionValues,
  staffTransactionDays,
  toTransactionRequest,
  transactionRefusal,
} from './newTransaction'

/**
 * The const assertions keep the tones as the literal types 'green' and 'red'; without them they
 * would widen to string.
 */
const TYPES = [
  { value: TransactionType.Income, label: 'Gelir', tone: 'green' as const },
  { value: TransactionType.Expense, label: 'Gider', tone: 'red' as const },
]

const METHODS = paymentMethodOptions()

interface AddTransactionModalProps {
  /**
   * Governs three things: whether the staff list is requested, whether the employee field is shown
   * and whether the date field is limited. When true, spreading the resulting false into DateInput
   * adds no props.
   */
  isOwner: boolean
  onClose: () => void
}

export function AddTransactionModal({ isOwner, onClose }: AddTransactionModalProps) {
  const add = useWrite({
    // The key from useWrite accompanies the request, so that a repeated send can be told from a
    // second transaction.
    send: (values: NewTransactionValues, { idempotencyKey }) =>
      transactionsApi.create(toTransactionRequest(values), idempotencyKey),
    changes: ['money'],
    done: 'İşlem başarıyla eklendi',
    failed: 'İşlem eklenirken hata oluştu',
    onClose,
  })
  // No store is passed here, unlike in the staff entry dialog, so no caller holds the typed
  // values.
  const form = useForm({ initialValues: newTransactionValues(), refuse: transactionRefusal, onSubmit: add.run })
  const { type, paymentMethod } = form.values
  // The type is part of the request, so a switch asks for another list. Until it arrives the
  // options are empty and the placeholder reads "Yükleniyor...".
  const categories = useQuery(transactionCategoriesQuery(type))
  // Hooks may not be called conditionally, so the query is switched off instead for anyone but the
  // owner. The empty default lets the options be built before the data is there.
  const { data: staff = [] } = useQuery({ ...allStaffQuery(), enabled: isOwner })
  const chooseType = (chosen: TransactionType) => {
    form.setValue('type', chosen)
    // The category was picked from the list of the previous type and would not fit the new one.
    form.setValue('categoryId', '')
  }
  const chooseMethod = (chosen: PaymentMethod) => {
    form.setValue('paymentMethod', chosen)
    // Clears the holder that no longer applies: choosing cash empties bankAccountId, any other
    // method empties cashRegisterId. Without this, a register picked earlier could be sent along
    // with a bank account.
    form.setValue(chosen === PaymentMethod.Cash ? 'bankAccountId' : 'cashRegisterId', '')
  }
  return (
    <RecordDialog
      isFinal
      size="xl"
      title="Yeni İşlem Ekle"
      submitLabel="Ekle"
      savingLabel="Ekleniyor..."
      form={form}
      save={add}
      onClose={onClose}
    >
      <div className="space-y-4">
        <ChoiceButtons label="İşlem Türü" options={TYPES} value={type} onChange={chooseType} />
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <FormField label="Tutar (₺)" required>
            <MoneyInput data-first-field placeholder="0,00" {...form.control('amount')} />
          </FormField>
          <FormField label="Kategori" required>
            <SelectInput
              placeholder={categories.isLoading ? 'Yükleniyor...' : 'Kategori seçin'}
              options={(categories.data ?? []).map(({ id, name }) => ({ value: id, label: name }))}
              {...form.field('categoryId')}
            />
          </FormField>
        </div>
        <FormField label="İşlem Tarihi" required>
          <DateInput {...(!isOwner && staffTransactionDays())} {...form.control('transactionDate')} />
        </FormField>
        <ChoiceButtons label="Ödeme Yöntemi" options={METHODS} value={paymentMethod} onChange={chooseMethod} />
        <MoneyHolderChoice
          isCash={paymentMethod === PaymentMethod.Cash}
          needsAccount
          unit="TRY"
          value={form.values}
          onChange={form.setValues}
        />
        {isOwner && (
          <FormField label="Personel">
            <SelectInput
              placeholder="Seçiniz (İsteğe bağlı)"
              options={staff.map(member => ({ value: member.id, label: staffName(member) }))}
              {...form.field('staffId')}
            />
          </FormField>
        )}
        <FormField label="Açıklama">
          <TextArea rows={3} placeholder="Açıklama ekleyin..." {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
