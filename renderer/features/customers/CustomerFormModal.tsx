/*
 * Collects the data of a new customer and creates it with one request. Submitting runs the write,
 * which converts the form values and sends them; after success the reply and the submitted values
 * are combined into a short reference for the screen that opened the dialog. The caller decides
 * when the dialog is mounted and closes it through `onClose`.
 */
import { customersApi } from '@/services/api/customers'
import { selectCreated } from '@/shell/quickCreate'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { ContactFields, IdentityFields } from './CustomerFields'
import {
  type CreatedCustomerRef,
  type CustomerFormValues,
  createdCustomerRef,
  customerFormValues,
  toNewCustomer,
} from './customerForm'

interface CustomerFormModalProps {
  /**
   * Must unmount the dialog or otherwise hide it, because nothing in here keeps an open or closed
   * state.
   */
  onClose: () => void
  /** Gets the new customer, so that the calling screen can choose it. */
  onCreated?: (customer: CreatedCustomerRef) => void
}

/** The dialog "Yeni Müşteri", which all screens share. */
export function CustomerFormModal({ onClose, onCreated }: CustomerFormModalProps) {
  // This write is the only link between form and server: the form calls its `run`, and the dialog
  // gets the whole object as `save`. It names 'customers' as what changes, the same name that the
  // customer list uses as its query key.
  const create = useWrite({
    // The key comes from `useWrite` and has to travel with the request, since an idempotency key
    // is what lets a repeated send be recognised as the same creation rather than a second
    // customer.
    send: (values: CustomerFormValues, { idempotencyKey }) =>
      customersApi.create(toNewCustomer(values), idempotencyKey),
    changes: ['customers'],
    done: 'Müşteri başarıyla oluşturuldu',
    failed: 'Müşteri oluşturulurken hata oluştu',
    toastsFailure: true,
    // The reference is made from both the reply and the submitted values, so both have to be
    // passed on. `onCreated` may be undefined, as on the customers page, and is handed to
    // `selectCreated` in that case too.
    onDone(data, values) {
      selectCreated(createdCustomerRef(data, values), onCreated)
    },
    onClose,
  })
  // Called without a customer, `customerFormValues` supplies the starting values of a new one; the
  // edit dialog calls the same function with a record.
  const form = useForm({ initialValues: customerFormValues(), onSubmit: create.run })
  return (
    <RecordDialog
      title="Yeni Müşteri"
      size="2xl"
      showCloseButton={false}
      submitLabel="Oluştur"
      form={form}
      save={create}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <ContactFields form={form} phoneHint="05XX XXX XX XX" />
        <fieldset className="cw-sm:col-span-2">
          <legend className="mb-1 font-medium text-sm">Pazarlama İzinleri</legend>
          <div className="flex flex-wrap gap-x-6 gap-y-2">
            <Checkbox checked={form.values.acceptsMarketingSms} onChange={form.handleChange('acceptsMarketingSms')}>
              Kampanya SMS izni
            </Checkbox>
            <Checkbox checked={form.values.acceptsMarketingEmail} onChange={form.handleChange('acceptsMarketingEmail')}>
              Kampanya E-posta izni
            </Checkbox>
          </div>
          <p className="mt-1 text-faint text-xs">
            Yalnızca müşteri açıkça onay verdiyse işaretleyin. İzin verildiğinde tarih kaydedilir; kaldırıldığında
            kampanya gönderimi durur.
          </p>
        </fieldset>
        <IdentityFields form={form} taxNumberLabel="Vergi Numarası" />
        <FormField label="Borç Limiti">
          <MoneyInput {...form.control('debtLimit')} />
        </FormField>
        <FormField label="Adres" className="cw-sm:col-span-2">
          <TextInput {...form.field('address')} />
        </FormField>
        <FormField label="Referans Kaynağı" className="cw-sm:col-span-2">
          <TextInput placeholder="Nereden geldi? (Arkadaş, Instagram, vb.)" {...form.field('referralSource')} />
        </FormField>
        <FormField label="Notlar" className="cw-sm:col-span-2">
          <TextArea rows={3} placeholder="Müşteri hakkında notlar..." {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
