import { Pencil } from 'lucide-react'
import { useState } from 'react'
import { type Reseller, resellerDetailQuery, resellersApi } from '@/services/api/resellers'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { EditedInPlace } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { InlineForm } from '@/ui/InlineForm'
import { LabeledValue } from '@/ui/LabeledValue'
import { Panel } from '@/ui/Panel'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'
import { FLEET_NOTE, type ResellerForm, resellerFormOf, resellerRefusal, toResellerInput } from '../resellerForm'

const TITLE = 'Bayi Bilgileri'

export function InfoCard({ reseller }: { reseller: Reseller }) {
  const [isEditing, setEditing] = useState(false)
  if (isEditing) return <InfoEditor id={reseller.id} onClose={() => setEditing(false)} />
  return (
    <Panel
      title={TITLE}
      actions={
        <Button look="secondary" size="sm" icon={Pencil} onClick={() => setEditing(true)}>
          Düzenle
        </Button>
      }
    >
      <dl className="grid grid-cols-2 gap-4">
        <LabeledValue label="E-posta" value={reseller.contactEmail || '-'} />
        <LabeledValue label="Telefon" value={reseller.contactPhone || '-'} />
        <LabeledValue label="Domain" value={reseller.domain || '-'} />
        <LabeledValue label="Ana Renk" value={reseller.primaryColor || '-'} />
        <LabeledValue label="Adres" value={reseller.address || '-'} className="col-span-2" />
        <LabeledValue label="Vergi No" value={reseller.taxNumber || '-'} />
        <LabeledValue label="Vergi Dairesi" value={reseller.taxOffice || '-'} />
        <LabeledValue label="Kurye Filosu" value={reseller.isCourierFleet ? 'Evet' : 'Hayır'} />
        <LabeledValue label="Varsayılan SMS Başlığı" value={reseller.defaultSmsHeader || '-'} />
        <LabeledValue label="Kayıt Tarihi" value={formatTime(reseller.createdAt, 'd MMMM yyyy, HH:mm')} />
        {reseller.notes && (
          <LabeledValue label="Notlar (iç not)" value={reseller.notes} className="col-span-2 whitespace-pre-line" />
        )}
      </dl>
    </Panel>
  )
}

interface EditorProps {
  id: string
  onClose: () => void
}

/** A save sends all fields, so the form starts from the newest record. Later refetches don't change typed values. */
const InfoEditor = ({ id, onClose }: EditorProps) => (
  <EditedInPlace query={resellerDetailQuery(id)} errorText="Bayi bilgileri yüklenirken hata oluştu.">
    {({ reseller }) => <InfoForm id={id} reseller={reseller} onClose={onClose} />}
  </EditedInPlace>
)

type TextName = Exclude<keyof ResellerForm, 'isCourierFleet'>

function InfoForm({ id, reseller, onClose }: EditorProps & { reseller: Reseller }) {
  const save = useWrite({
    send: (values: ResellerForm) => resellersApi.update(id, toResellerInput(values)),
    changes: ['businesses'],
    done: 'Bayi bilgileri güncellendi',
    failed: 'Güncelleme başarısız',
    onClose,
  })
  const form = useForm({ initialValues: resellerFormOf(reseller), refuse: resellerRefusal, onSubmit: save.run })
  const field = (name: TextName, label: string, { required = false, type = 'text', placeholder = '' } = {}) => (
    <FormField label={label} required={required}>
      <TextInput type={type} autoComplete="off" placeholder={placeholder} {...form.field(name)} />
    </FormField>
  )
  const required = true
  return (
    <InlineForm title={TITLE} form={form} save={save} onCancel={onClose}>
      <div className="grid grid-cols-2 items-start gap-4">
        {field('name', 'Bayi Adı', { required })}
        {field('slug', 'Slug', { required })}
        {field('brandName', 'Marka Adı', { required })}
        {field('domain', 'Domain')}
        {field('contactEmail', 'E-posta', { required, type: 'email' })}
        {field('contactPhone', 'Telefon', { required, type: 'tel' })}
        <div className="col-span-2">{field('address', 'Adres')}</div>
        {field('logoUrl', 'Logo URL')}
        {field('primaryColor', 'Ana Renk', { placeholder: '#1D4ED8' })}
        {field('taxNumber', 'Vergi No')}
        {field('taxOffice', 'Vergi Dairesi')}
      </div>
      <Checkbox hint={FLEET_NOTE} checked={form.values.isCourierFleet} onChange={form.handleChange('isCourierFleet')}>
        Kurye Filosu
      </Checkbox>
      {field('defaultSmsHeader', 'Varsayılan SMS Başlığı')}
      <FormField label="Notlar (iç not)">
        <TextArea {...form.field('notes')} />
      </FormField>
    </InlineForm>
  )
}
