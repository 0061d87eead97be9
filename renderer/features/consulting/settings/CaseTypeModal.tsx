/*
 * Creates or edits a case type itself, not one of its parts. Two plain functions frame the form:
 * one turns a record, or none, into input values, and the other turns those values back into what
 * the API takes. The dialog checks the name, adds what an update alone carries, and hands the
 * result to a single write that picks update or create. The inputs are controlled, so missing data
 * is replaced by displayable defaults on the way in and by null on the way out.
 */
import { type CaseType, type CaseTypeInput, caseTypesApi } from '@/services/api/consultingSetup'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { textOrNull } from '@/utils/text'
import { consultingErrorText } from '../errorText'
import { numberOrNull, numberText } from '../numberTexts'
import { ColorField } from './ColorField'

/**
 * Called without a type, it gives the defaults of a new record: active, order 0, currency TRY.
 * Currency uses || where the others use ??, so a blank stored currency also turns into TRY, while
 * a blank name or code stays blank. A stored fee of 0 is kept, as ?? replaces null and undefined
 * alone.
 */
const valuesOf = (type?: CaseType) => ({
  name: type?.name ?? '',
  category: type?.category ?? '',
  code: type?.code ?? '',
  color: type?.color ?? '',
  description: type?.description ?? '',
  defaultFee: type?.defaultFee ?? null,
  currency: type?.currency || 'TRY',
  defaultDurationDays: numberText(type?.defaultDurationDays),
  sortOrder: numberText(type?.sortOrder ?? 0),
  isActive: type?.isActive ?? true,
})

/**
 * Reverses valuesOf for sending. The fee needs no conversion because its input works with the
 * number itself, whereas days and order are held as text. A duration without a number is sent as
 * null, but the order falls back to 0. isActive is missing on purpose of the caller, which adds it
 * for updates.
 */
const toInput = (values: ReturnType<typeof valuesOf>): CaseTypeInput => ({
  name: values.name.trim(),
  code: textOrNull(values.code),
  category: textOrNull(values.category),
  description: textOrNull(values.description),
  defaultFee: values.defaultFee,
  currency: textOrNull(values.currency),
  defaultDurationDays: numberOrNull(values.defaultDurationDays),
  color: textOrNull(values.color),
  sortOrder: numberOrNull(values.sortOrder) ?? 0,
})

interface CaseTypeModalProps {
  /** Undefined for a new record. */
  editing?: CaseType
  onClose: () => void
}

export function CaseTypeModal({ editing, onClose }: CaseTypeModalProps) {
  // Creation takes no parent id here, unlike the parts of a case type. The idempotency key goes
  // with the create call, where a repeated request could otherwise leave a duplicate type.
  const save = useWrite({
    send: (input: CaseTypeInput, { idempotencyKey }) =>
      editing ? caseTypesApi.update(editing.id, input) : caseTypesApi.create(input, idempotencyKey),
    changes: ['cases'],
    done: editing ? 'Dosya tipi güncellendi' : 'Dosya tipi oluşturuldu',
    failed: 'Dosya tipi kaydedilemedi',
    errorText: consultingErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: valuesOf(editing),
    units: ['currency'],
    // Of all the inputs, the name alone is checked here. It is trimmed for the check just as
    // toInput trims it, so "   " cannot get through and be sent as an empty name.
    refuse: ({ name }) => (name.trim() ? undefined : 'Dosya tipi adı zorunludur'),
    // An update also carries icon as null and the active flag; a create carries neither. When
    // editing is undefined, spreading it adds no properties.
    onSubmit: values => save.run({ ...toInput(values), ...(editing && { icon: null, isActive: values.isActive }) }),
  })
  return (
    <RecordDialog
      title={editing ? 'Dosya Tipini Düzenle' : 'Yeni Dosya Tipi'}
      size="2xl"
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Ad" required className="col-span-full">
          <TextInput placeholder="örn: ABD B1/B2 Vizesi" {...form.field('name')} />
        </FormField>
        <FormField label="Kategori">
          <TextInput placeholder="örn: Vize, Eğitim, Hukuk" {...form.field('category')} />
        </FormField>
        <FormField label="Kod">
          <TextInput placeholder="örn: USA-B1B2" {...form.field('code')} />
        </FormField>
        <ColorField {...form.control('color')} />
        <FormField label="Açıklama" className="col-span-full">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
        <FormField label="Varsayılan Bedel">
          <MoneyInput {...form.control('defaultFee')} />
        </FormField>
        <FormField label="Para Birimi">
          <TextInput maxLength={10} {...form.field('currency')} />
        </FormField>
        <FormField label="Süre (gün)">
          <TextInput type="number" min={0} step={1} placeholder="Hedef" {...form.field('defaultDurationDays')} />
        </FormField>
        <FormField label="Sıra">
          <TextInput type="number" min={0} step={1} {...form.field('sortOrder')} />
        </FormField>
        {editing && (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
