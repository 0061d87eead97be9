import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { customerName, customerOption, customerSource, type ListedCustomer } from '@/services/api/customers'
import { type NewPaymentLink, type PaymentLink, paymentLinksApi } from '@/services/api/paymentLinks'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { toSelectOptions } from '@/services/enums/options'
import { PAYMENT_LINK_RELATED_TYPE_LABELS, PaymentLinkRelatedType } from '@/services/enums/paymentLinks'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { SelectInput } from '@/ui/SelectInput'
import type { SeenFacts } from '@/ui/seenFacts'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useRecordSearch } from '@/ui/useRecordSearch'
import { useWrite } from '@/ui/useWrite'
import {
  MAX_DESCRIPTION,
  PAYMENT_LINK_EXPIRY_OPTIONS,
  type PaymentLinkPrefill,
  type PaymentLinkValues,
  paymentLinkRefusal,
  paymentLinkValues,
  toNewPaymentLink,
} from './paymentLink'

const INSTALLMENTS = Array.from({ length: 11 }, (_, index) => String(index + 2))
const RELATED_TYPES = toSelectOptions(PAYMENT_LINK_RELATED_TYPE_LABELS)
const EXPIRY_MODES = [
  { value: 'duration' as const, label: 'Süre' },
  { value: 'date' as const, label: 'Son kullanma tarihi' },
]

const NO_CONTACT = { customerName: '', customerPhone: '', customerEmail: '' }

/** Fills empty contact fields from the customer's record. */
const withContact = (values: PaymentLinkValues, customer: ListedCustomer): PaymentLinkValues => ({
  ...values,
  customerName: values.customerName || customerName(customer),
  customerPhone: values.customerPhone || (customer.phone ?? ''),
  customerEmail: values.customerEmail || (customer.email ?? ''),
})

interface NewPaymentLinkModalProps {
  prefill?: PaymentLinkPrefill
  /** True if the user can't choose another related record than the caller's. */
  lockRelated?: boolean
  /** State of the related record, which a colleague may have cancelled. */
  seen?: SeenFacts<unknown>
  onClose: () => void
  /** Called after the dialog has closed. */
  onCreated?: (link: PaymentLink) => void
}

export function NewPaymentLinkModal(props: NewPaymentLinkModalProps) {
  const { prefill, lockRelated = false, seen, onClose, onCreated } = props
  const create = useWrite({
    send: (link: NewPaymentLink, { idempotencyKey }) => paymentLinksApi.create(link, idempotencyKey),
    seen,
    changes: ['money'],
    done: 'Ödeme linki oluşturuldu',
    failed: 'Ödeme linki oluşturulamadı',
    errorText: whatsAppErrorText,
    onClose(link) {
      onClose()
      onCreated?.(link)
    },
  })
  const [initialValues, setInitialValues] = useState(() => paymentLinkValues(prefill))
  const form = useForm({
    initialValues,
    refuse: paymentLinkRefusal,
    onSubmit: values => create.run(toNewPaymentLink(values)),
  })
  const { values, setValue } = form
  const { options, list, find } = useRecordSearch(customerSource, values.customerId, customerOption)

  const completeContact = useEffectEvent((customer: ListedCustomer) => {
    setInitialValues(withContact(initialValues, customer))
    form.setValues(withContact(values, customer))
  })
  // The contact fields are filled only once: later changes by the user must stay.
  const isCompleted = useRef(false)
  useEffect(() => {
    const known = prefill?.customerId && find(prefill.customerId)
    if (!known || isCompleted.current) return
    isCompleted.current = true
    completeContact(known)
  }, [find, prefill?.customerId])

  const chooseCustomer = (customerId: string, isLate: boolean) => {
    isCompleted.current = true
    const customer = find(customerId)
    const typed = isLate && !values.customerId ? values : { ...values, ...NO_CONTACT }
    form.setValues({ ...(customer && withContact(typed, customer)), customerId })
  }
  const chooseRelatedType = (relatedType: string) => {
    setValue('relatedType', relatedType)
    if (Number(relatedType) === PaymentLinkRelatedType.None) setValue('relatedId', '')
  }

  return (
    <RecordDialog
      isFinal
      size="2xl"
      title="Yeni Ödeme Linki"
      submitLabel="Ödeme Linki Oluştur"
      savingLabel="Oluşturuluyor..."
      form={form}
      save={create}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Tutar (₺)" required>
          <MoneyInput placeholder="0,00" {...form.control('amount')} />
        </FormField>
        <FormField label="Taksit Sayısı">
          <SelectInput
            placeholder="Tek çekim"
            options={INSTALLMENTS.map(count => ({ value: count, label: `${count} taksit` }))}
            {...form.field('installments')}
          />
        </FormField>
        <FormField label="Açıklama" className="cw-sm:col-span-2">
          <TextArea
            rows={2}
            maxLength={MAX_DESCRIPTION}
            placeholder="örn: Mart ayı bakım bedeli"
            {...form.field('description')}
          />
        </FormField>
        <FormField
          label="Müşteri"
          className="cw-sm:col-span-2"
          hint='Müşteri bağlanmayan "serbest" linkte tahsilat kasa/cari hareketi ÜRETMEZ; yalnızca link "Ödendi" işaretlenir.'
        >
          <SearchableSelect
            {...list}
            placeholder="Müşteri seçin (opsiyonel)"
            options={options}
            onChange={chooseCustomer}
          />
        </FormField>
        <FormField label="Ad Soyad">
          <TextInput maxLength={300} {...form.field('customerName')} />
        </FormField>
        <FormField label="Telefon">
          <TextInput type="tel" maxLength={50} placeholder="05xx xxx xx xx" {...form.field('customerPhone')} />
        </FormField>
        <FormField label="E-posta" className="cw-sm:col-span-2">
          <TextInput type="email" maxLength={200} {...form.field('customerEmail')} />
        </FormField>
        <FormField label="İlgili Kayıt">
          <SelectInput
            disabled={lockRelated}
            options={RELATED_TYPES}
            value={values.relatedType}
            onChange={event => chooseRelatedType(event.target.value)}
          />
        </FormField>
        {Number(values.relatedType) !== PaymentLinkRelatedType.None && (
          <FormField label="Kayıt No (ID)" required>
            <TextInput readOnly={lockRelated} {...form.field('relatedId')} />
          </FormField>
        )}
        <ExpiryFields form={form} />
      </div>
    </RecordDialog>
  )
}

/** How long the link can be paid: for some hours, or until a day. */
const ExpiryFields = ({ form }: { form: ReturnType<typeof useForm<PaymentLinkValues>> }) => (
  <div className="flex flex-wrap items-end gap-4 cw-sm:col-span-2">
    <ChoiceButtons
      label="Geçerlilik"
      options={EXPIRY_MODES}
      value={form.values.expiryMode}
      onChange={mode => form.setValue('expiryMode', mode)}
    />
    {form.values.expiryMode === 'duration' ? (
      <SelectInput
        aria-label="Süre"
        className="w-56!"
        options={PAYMENT_LINK_EXPIRY_OPTIONS}
        {...form.field('expiryHours')}
      />
    ) : (
      <DateInput
        type="datetime-local"
        aria-label="Son kullanma tarihi"
        className="w-56!"
        {...form.control('expiryDate')}
      />
    )}
  </div>
)
