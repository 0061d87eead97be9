/*
 * Shows a business's contact details and swaps the card for a form when they are edited. The card
 * displays the record its parent passes in, but the editor takes the id alone and goes through the
 * detail query, so the form is built from what that query gives. Saving sends the five fields
 * together and closes the form. Cancelling closes it without a write.
 */
import { Pencil } from 'lucide-react'
import { useState } from 'react'
import { type TenantContact, type TenantDetail, tenantDetailQuery, tenantsApi } from '@/services/api/tenants'
import { Button } from '@/ui/Button'
import { EditedInPlace } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { InlineForm } from '@/ui/InlineForm'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { Panel } from '@/ui/Panel'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'

interface ContactCardProps {
  id: string
  tenant: TenantDetail
}

/**
 * Shared by the card and the form, so the heading stays the same when one replaces the other.
 */
const TITLE = 'İşletme Bilgileri'

export function ContactCard({ id, tenant }: ContactCardProps) {
  const [isEditing, setEditing] = useState(false)
  // While editing, the card is not rendered at all, and its tenant prop is not passed on. Closing
  // the editor unmounts it, so unsaved text is gone the next time it opens.
  if (isEditing) return <ContactEditor id={id} onClose={() => setEditing(false)} />
  // Empty parts of the address are dropped before joining, so no stray commas appear. A street
  // with no district in Izmir gives "street, Izmir", and three empty parts give "-".
  const { contactEmail, contactPhone, address, district, city, createdAt } = tenant
  return (
    <Panel
      title={TITLE}
      actions={
        <Button look="secondary" size="sm" icon={Pencil} onClick={() => setEditing(true)}>
          Düzenle
        </Button>
      }
    >
      <KeyValueRow label="E-posta" value={contactEmail || '-'} />
      <KeyValueRow label="Telefon" value={contactPhone || '-'} />
      <KeyValueRow label="Adres" value={[address, district, city].filter(Boolean).join(', ') || '-'} />
      <KeyValueRow label="Kayıt Tarihi" value={formatTime(createdAt, 'd MMMM yyyy, HH:mm')} />
    </Panel>
  )
}

/** All five fields are sent back, so they start as they are now. */
const ContactEditor = ({ id, onClose }: { id: string; onClose: () => void }) => (
  <EditedInPlace query={tenantDetailQuery(id)} errorText="Bilgiler yüklenirken hata oluştu.">
    {tenant => <ContactForm id={id} tenant={tenant} onClose={onClose} />}
  </EditedInPlace>
)

function ContactForm({ id, tenant, onClose }: ContactCardProps & { onClose: () => void }) {
  const save = useWrite({
    send: (data: TenantContact) => tenantsApi.update(id, data),
    changes: ['businesses'],
    done: 'Bilgiler güncellendi',
    failed: 'Güncelleme başarısız',
    onClose,
  })
  // These fields can be null or undefined, but a text input needs a string to stay controlled, so
  // a missing value starts as an empty string.
  const { contactEmail, contactPhone, address, city, district } = tenant
  const form = useForm<TenantContact>({
    initialValues: {
      contactEmail: contactEmail ?? '',
      contactPhone: contactPhone ?? '',
      address: address ?? '',
      city: city ?? '',
      district: district ?? '',
    },
    units: ['city'],
    onSubmit: save.run,
  })
  // Called as a plain function, not rendered as a component. A component defined in here would be
  // a new type at each render, and React would remount its input and lose the focus. The name is
  // limited to the keys of TenantContact, so a misspelt field doesn't compile.
  const field = (name: keyof TenantContact, label: string, type = 'text') => (
    <FormField label={label}>
      <TextInput type={type} {...form.field(name)} />
    </FormField>
  )
  return (
    <InlineForm title={TITLE} form={form} save={save} onCancel={onClose}>
      {field('contactEmail', 'E-posta', 'email')}
      {field('contactPhone', 'Telefon')}
      {field('address', 'Adres')}
      <div className="grid grid-cols-2 gap-4">
        {field('city', 'Şehir')}
        {field('district', 'İlçe')}
      </div>
    </InlineForm>
  )
}
