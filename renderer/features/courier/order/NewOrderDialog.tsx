/*
 * Takes down an order by hand and sends it as one create request. The form allows number fields to
 * be empty, which the request does not, so onSubmit fills the gaps before it calls the write.
 * Between validation rules and sending there is a softer check: a missing total does not forbid
 * the order but raises a question. After a successful write the subjects in ORDER_SUBJECTS count
 * as changed, so the views that depend on them can catch up.
 */
import { courierOrdersApi, type NewCourierOrder } from '@/services/api/courierOrders'
import {
  COURIER_PAYMENT_METHOD_LABELS,
  CourierPaymentMethod,
  DELIVERY_PRIORITY_LABELS,
  DeliveryPriority,
  EXTERNAL_PLATFORM_LABELS,
  ExternalPlatform,
} from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { formatMoney } from '@/utils/money'
import { ORDER_SUBJECTS } from '../orderActions'
import { ServerAwayNotice } from '../ServerAwayNotice'

// Orders from the web menu reach the server by themselves, so they are never entered here.
const { [ExternalPlatform.PublicChannel]: _, ...MANUAL_SOURCES } = EXTERNAL_PLATFORM_LABELS

/**
 * The numeric fields that a user can empty. They are null in the form while they are, and plain
 * numbers in the request.
 */
type Amounts = 'packageCount' | 'subTotal' | 'deliveryFee' | 'courierFee' | 'totalAmount'
type OrderForm = Omit<NewCourierOrder, Amounts> & Record<Amounts, number | null>

/**
 * Starts as a normal-priority cash order with one package. The initial platform has to be one of
 * MANUAL_SOURCES, or the select would have no option for it.
 */
const NEW_ORDER: OrderForm = {
  externalPlatform: ExternalPlatform.Yemeksepeti,
  customerName: '',
  customerPhone: '',
  customerAddress: '',
  packageDescription: '',
  packageCount: 1,
  subTotal: 0,
  deliveryFee: 0,
  courierFee: 0,
  totalAmount: 0,
  priority: DeliveryPriority.Normal,
  paymentMethod: CourierPaymentMethod.Cash,
  note: '',
}

/** Enters an order that was taken by phone. */
export function NewOrderDialog({ onClose }: { onClose: () => void }) {
  const create = useWrite({
    // The idempotency key lets a repeated send be recognised as the same order, so that trying
    // again does not enter it twice.
    send: (data: NewCourierOrder, { idempotencyKey }) => courierOrdersApi.createOrder(data, idempotencyKey),
    changes: ORDER_SUBJECTS,
    failed: 'Sipariş oluşturulurken hata oluştu.',
    onClose,
  })
  const form = useForm<OrderForm>({
    initialValues: NEW_ORDER,
    validationRules: {
      customerName: [validators.required()],
      packageCount: [validators.required(), validators.min(1)],
    },
    // Returns nothing if there is a total, and otherwise the texts of a confirmation. Both 0 and
    // an emptied field count as missing. The total is not derived from the other amounts: with a
    // subtotal of 200, a delivery fee of 30 and a total of 0, the question still comes up.
    doubt({ totalAmount }) {
      if (totalAmount) return
      const message = `Toplam ${formatMoney(0)}. Sipariş yine de oluşturulsun mu?`
      return { title: 'Tutar Girilmedi', message, confirmText: 'Sipariş Oluştur' }
    },
    // The amounts are taken out of the values first, so the rest can be spread without its
    // nullable fields. Since ?? replaces only null or undefined, a typed 0 stays 0. Emptied
    // amounts become 0, whereas the package count falls back to 1, in line with its minimum.
    onSubmit: ({ packageCount, subTotal, deliveryFee, courierFee, totalAmount, ...order }) =>
      create.run({
        ...order,
        packageCount: packageCount ?? 1,
        subTotal: subTotal ?? 0,
        deliveryFee: deliveryFee ?? 0,
        courierFee: courierFee ?? 0,
        totalAmount: totalAmount ?? 0,
      }),
  })
  // Accepts partial label maps because MANUAL_SOURCES lacks one platform. Values pass through
  // String() for the select and come back as numbers through handleNumberChange.
  const choice = (name: 'externalPlatform' | 'priority' | 'paymentMethod', labels: Partial<Record<number, string>>) => (
    <SelectInput
      options={toSelectOptions(labels)}
      value={String(form.values[name])}
      onChange={form.handleNumberChange(name)}
    />
  )
  // For the money fields, which have no validation rule and hence no error to show. The package
  // count has its own field below, as it needs whole numbers and an error text.
  const amount = (name: Amounts, label: string, placeholder?: string) => (
    <FormField label={label}>
      <MoneyInput emptyWhenZero placeholder={placeholder ?? '0,00'} {...form.control(name)} />
    </FormField>
  )
  return (
    <RecordDialog
      isFinal
      title="Yeni Sipariş"
      size="2xl"
      submitLabel="Sipariş Oluştur"
      savingLabel="Oluşturuluyor..."
      cancelLabel="Vazgeç"
      noValidate
      form={form}
      save={create}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <div className="col-span-full empty:hidden">
          <ServerAwayNotice text="Sunucuya ulaşılamıyor." />
        </div>
        <FormField
          label="Platform"
          className="col-span-full"
          hint="Sipariş kaynağı etiketi. Elle açılan sipariş her zaman “Manuel” sekmesinde görünür."
        >
          {choice('externalPlatform', MANUAL_SOURCES)}
        </FormField>
        <FormField label="Müşteri Adı" required error={form.errors.customerName}>
          <TextInput data-first-field {...form.field('customerName')} />
        </FormField>
        <FormField label="Müşteri Telefon">
          <TextInput type="tel" {...form.field('customerPhone')} />
        </FormField>
        <FormField label="Müşteri Adresi" className="col-span-full">
          <TextArea rows={2} {...form.field('customerAddress')} />
        </FormField>
        <FormField label="Paket Açıklaması">
          <TextInput {...form.field('packageDescription')} />
        </FormField>
        <FormField label="Paket Sayısı" error={form.errors.packageCount}>
          <MoneyInput decimals={0} {...form.control('packageCount')} />
        </FormField>
        {amount('subTotal', 'Ara Toplam (₺)')}
        {amount('deliveryFee', 'Teslimat Ücreti (₺)')}
        {amount('courierFee', 'Kurye Ücreti (₺)', 'Kuryeye ödenecek tutar')}
        {amount('totalAmount', 'Toplam Tutar (₺)')}
        <FormField label="Öncelik">{choice('priority', DELIVERY_PRIORITY_LABELS)}</FormField>
        <FormField label="Ödeme Yöntemi">{choice('paymentMethod', COURIER_PAYMENT_METHOD_LABELS)}</FormField>
        <FormField label="Not" className="col-span-full">
          <TextArea rows={2} {...form.field('note')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
