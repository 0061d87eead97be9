/*
 * Shows the form for a manual entry on an employee's account and sends it. Values live in a store
 * owned by the parent, so they outlast the dialog; the rules for defaults, refusal and the request
 * come from staffEntry. On submit, useForm applies the refusal and hands the values to the write,
 * which turns them into a request. Several fields depend on each other, so their change handlers
 * also clear or fill the fields that would no longer fit.
 */
import { MoneyHolderChoice } from '@/features/payments/MoneyHolderChoice'
import { staffAccountBalancesQuery, staffCurrentAccountApi } from '@/services/api/staffAccounts'
import { PaymentMethod, paymentMethodOptions } from '@/services/enums/payments'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { factsIn } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { type createFormStore, useForm } from '@/ui/useForm'
import { useToday } from '@/ui/useToday'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { StaffField } from '../StaffField'
import { type NO_RECEIPT_FILTERS, ReceiptPicker } from './ReceiptPicker'
import {
  ENTRY_TYPES,
  isReceiptEntry,
  newStaffEntry,
  type StaffEntryValues,
  staffEntryRefusal,
  toStaffEntryRequest,
} from './staffEntry'

const METHODS = paymentMethodOptions()

interface StaffEntryDialogProps {
  /** Keeps the typed values while the dialog is closed. */
  store: ReturnType<typeof createFormStore<StaffEntryValues>>
  /**
   * Held by the parent like the store, so the picker's filters are not lost when the receipt
   * section or the dialog is unmounted.
   */
  receiptFilters: typeof NO_RECEIPT_FILTERS
  onReceiptFiltersChange: (filters: typeof NO_RECEIPT_FILTERS) => void
  onClose: () => void
}

export function StaffEntryDialog({ store, receiptFilters, onReceiptFiltersChange, onClose }: StaffEntryDialogProps) {
  // An empty transactionDate means this day. The date field displays it and toStaffEntryRequest
  // sends it, so both must use the same value.
  const today = toLocalIsoDate(useToday())
  const save = useWrite({
    // The idempotency key comes from useWrite and goes along with the request, so that a repeated
    // send can be recognised as the same entry.
    send: (values: StaffEntryValues, { idempotencyKey }) =>
      staffCurrentAccountApi.create(toStaffEntryRequest(values, today), idempotencyKey),
    about: store,
    // A colleague may have entered the same.
    seen: factsIn(
      staffAccountBalancesQuery(),
      (rows, { staffId }: StaffEntryValues) => rows.find(row => row.staffId === staffId)?.balance,
    ),
    changes: ['money'],
    done: 'Cari hareket eklendi',
    failed: 'Cari hareket eklenemedi',
    // The form is declared further down and itself needs save.run. The arrow function breaks this
    // circle: it reads form only when the write is done, long after both constants exist.
    onDone: () => form.clearSent(),
    onClose,
  })
  const form = useForm({ initialValues: newStaffEntry(), store, refuse: staffEntryRefusal, onSubmit: save.run })
  const { values, setValue } = form
  const isReceipt = isReceiptEntry(values)
  return (
    <RecordDialog isFinal title="Cari Hareket Ekle" size="2xl" save={save} form={form} noValidate onClose={onClose}>
      <div className="space-y-4">
        <StaffField
          label="Personel"
          required
          value={values.staffId}
          onValueChange={staffId => {
            setValue('staffId', staffId)
            // The chosen receipt was picked for the previous employee, so it must not stay in the
            // values after a switch.
            setValue('expenseReceiptId', '')
          }}
        />
        <FormField label="İşlem Türü" required>
          <SelectInput
            options={ENTRY_TYPES}
            value={values.type}
            onChange={({ target }) => {
              setValue('type', target.value)
              setValue('expenseReceiptId', '')
              // The new type is tested directly because values still holds the old one during this
              // handler. For a receipt entry the amount is to come from the receipt, so a typed
              // amount is dropped; switching to another type keeps the amount.
              if (isReceiptEntry({ type: target.value })) setValue('amount', null)
            }}
          />
        </FormField>
        {isReceipt && (
          <ReceiptPicker
            staffId={values.staffId}
            filters={receiptFilters}
            onFiltersChange={onReceiptFiltersChange}
            value={values.expenseReceiptId}
            onChoose={({ id, amount }) => {
              setValue('expenseReceiptId', id)
              // The amount is copied from the receipt, and the money field becomes read-only while
              // a receipt is chosen, so the two cannot drift apart.
              setValue('amount', amount)
            }}
          />
        )}
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <FormField label="Tutar (TL)" required>
            <MoneyInput
              placeholder="0,00"
              readOnly={isReceipt && values.expenseReceiptId !== ''}
              {...form.control('amount')}
            />
          </FormField>
          <FormField label="Tarih" required>
            <DateInput {...form.control('transactionDate')} value={values.transactionDate || today} />
          </FormField>
        </div>
        <ChoiceButtons
          label="Ödeme Yöntemi"
          options={METHODS}
          value={values.paymentMethod}
          onChange={method => {
            setValue('paymentMethod', method)
            // Only one money holder may remain: cash drops the bank account, any other method
            // drops the cash register. Otherwise the request could name both.
            if (method === PaymentMethod.Cash) setValue('bankAccountId', '')
            else setValue('cashRegisterId', '')
          }}
        />
        <MoneyHolderChoice
          isCash={values.paymentMethod === PaymentMethod.Cash}
          needsAccount
          value={values}
          onChange={form.setValues}
        />
        <FormField label="Açıklama">
          <TextInput {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
