/*
 * Corrects the debt to a supplier by an amount that the user enters with a direction, a date and a
 * reason. The form keeps direction and amount apart, and only the submit handler joins them into
 * the one signed number that the API takes. The balance shown for orientation comes from the
 * supplier prop and isn't part of the request.
 */
import { type BalanceAdjustment, supplierAccountApi } from '@/services/api/supplierAccounts'
import type { Supplier } from '@/services/api/suppliers'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { toLocalIsoDate } from '@/utils/days'
import { formatMoney } from '@/utils/money'

/**
 * `as const` keeps the values as literals, and Direction is derived from them. The submit handler
 * tests for 'decrease' alone and treats any other value as an increase, so a third direction would
 * need its own case there.
 */
const DIRECTIONS = [
  { value: 'decrease', label: 'Borcu Azalt', tone: 'green' },
  { value: 'increase', label: 'Borcu Artır', tone: 'red' },
] as const

type Direction = (typeof DIRECTIONS)[number]['value']

/**
 * Declared as Direction so that the form field is typed to hold either value and not only the
 * first one.
 */
const FIRST_DIRECTION: Direction = 'decrease'

/** "Bakiye Düzeltme": corrects the debt to a supplier by hand, with a reason. */
export function SupplierBalanceAdjustmentModal({ supplier, onClose }: { supplier: Supplier; onClose: () => void }) {
  const adjust = useWrite({
    // The correction is relative, so sending it twice would shift the balance twice. The
    // idempotency key marks a repeated request as the same one.
    send: (adjustment: BalanceAdjustment, { idempotencyKey }) =>
      supplierAccountApi.adjustBalance(supplier.id, adjustment, idempotencyKey),
    changes: ['money'],
    done: 'Bakiye düzeltmesi kaydedildi',
    failed: 'Düzeltme kaydedilirken hata oluştu',
    onClose,
  })
  // The amount starts as null, which leaves the field blank instead of showing a zero. The minimum
  // of 0.01 keeps the typed amount positive, because the sign must come from the direction alone.
  const form = useForm({
    initialValues: {
      direction: FIRST_DIRECTION,
      amount: null as number | null,
      adjustmentDate: toLocalIsoDate(new Date()),
      description: '',
      referenceNo: '',
    },
    validationRules: {
      amount: [validators.min(0.01, 'Geçerli bir tutar giriniz')],
      description: [validators.required('Düzeltme nedenini yazın')],
    },
    // Lowering the debt makes the amount negative: 250 with 'decrease' is sent as -250, with
    // 'increase' as 250. The fallback to 0 satisfies the nullable type, and an empty reference is
    // sent as undefined.
    onSubmit: ({ direction, amount, adjustmentDate, description, referenceNo }) =>
      adjust.run({
        amount: (amount ?? 0) * (direction === 'decrease' ? -1 : 1),
        adjustmentDate,
        description,
        referenceNo: referenceNo || undefined,
      }),
  })
  return (
    <RecordDialog
      isFinal
      title="Bakiye Düzeltme"
      submitLabel="Düzeltmeyi Kaydet"
      form={form}
      save={adjust}
      onClose={onClose}
    >
      <div className="space-y-4">
        <p className="rounded-md bg-sunken px-4 py-3">
          Tedarikçi: <strong>{supplier.name}</strong>
          <span className="block tabular-nums">Mevcut Bakiye: {formatMoney(supplier.balance)}</span>
        </p>
        <ChoiceButtons
          label="Yön"
          options={DIRECTIONS}
          value={form.values.direction}
          onChange={direction => form.setValue('direction', direction)}
        />
        <FormField label="Tutar" required error={form.errors.amount}>
          <MoneyInput placeholder="0,00" data-first-field {...form.control('amount')} />
        </FormField>
        <FormField label="Düzeltme Tarihi" required>
          <DateInput {...form.control('adjustmentDate')} />
        </FormField>
        <FormField label="Açıklama" required error={form.errors.description}>
          <TextArea rows={2} placeholder="Düzeltme nedenini belirtin" {...form.field('description')} />
        </FormField>
        <FormField label="Referans No">
          <TextInput placeholder="Opsiyonel" {...form.field('referenceNo')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
