/*
 * Edits an existing customer in a dialog. The outer component has the record read by id and mounts
 * the form only with a loaded customer, from which the initial values are taken. On submit the
 * form values go through one write, which covers up to two requests: the customer's data and the
 * debt limit.
 */
import { type Customer, customerQuery, customersApi } from '@/services/api/customers'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { ContactFields, IdentityFields } from './CustomerFields'
import { type CustomerFormValues, customerFormValues, toCustomerInput } from './customerForm'

/**
 * Used for the loading frame and for the form's dialog, so the heading stays the same when one
 * replaces the other.
 */
const TITLE = 'Müşteri Düzenle'

export const CustomerEditModal = ({ customerId, onClose }: { customerId: string; onClose: () => void }) => (
  <EditedRecord
    query={customerQuery(customerId)}
    title={TITLE}
    errorText="Müşteri bilgileri yüklenemedi."
    onClose={onClose}
  >
    {customer => <EditForm customer={customer} onClose={onClose} />}
  </EditedRecord>
)

/**
 * Needs a loaded customer, because that record serves twice: as the source of the initial values
 * and, on saving, as the old state against which the debt limit is compared.
 */
function EditForm({ customer, onClose }: { customer: Customer; onClose: () => void }) {
  const update = useWrite({
    send: (values: CustomerFormValues) => updateCustomer(customer, values),
    changes: ['customers'],
    done: 'Müşteri güncellendi',
    failed: 'Güncelleme başarısız',
    toastsFailure: true,
    onClose,
  })
  const form = useForm({ initialValues: customerFormValues(customer), units: ['isIndividual'], onSubmit: update.run })
  return (
    <RecordDialog title={TITLE} size="2xl" submitLabel="Güncelle" form={form} save={update} onClose={onClose}>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <ContactFields form={form} />
        <IdentityFields form={form} taxNumberLabel="Vergi No" />
        <FormField label="Referans Kaynağı">
          <TextInput placeholder="Arkadaş, Instagram, vb." {...form.field('referralSource')} />
        </FormField>
        <h3 className="border-line border-t pt-4 font-semibold cw-sm:col-span-2">Mali Bilgiler</h3>
        <FormField label="Borç Limiti (₺)">
          <MoneyInput {...form.control('debtLimit')} />
        </FormField>
        <FormField label="Notlar" className="cw-sm:col-span-2">
          <TextArea rows={3} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}

/** The debt limit has a request of its own, sent only when it changed. */
async function updateCustomer({ id, debtLimit = 0 }: Customer, values: CustomerFormValues) {
  // Awaited first, so a rejected update ends the function here and no debt limit is sent.
  await customersApi.update(id, toCustomerInput(values))
  // An empty field counts as 0, as does a customer without a limit. No limit before and an empty
  // field now gives 0 and 0, so no request; clearing a limit of 500 gives 0 against 500 and sends
  // 0.
  const newLimit = values.debtLimit ?? 0
  if (newLimit !== debtLimit) await customersApi.updateDebtLimit(id, newLimit)
}
