/*
 * Renders the dialog in which a label template is created or edited, with a live preview beside
 * the fields. A template id decides the route: with one, the record is loaded first and fills the
 * form; without one, the form opens at once with start values. Both routes end in the same form
 * component. It hands its current values to the preview on every render and sends them through one
 * save call on submit.
 */
import { cargoApi, type LabelTemplate, type LabelTemplateInput, labelTemplateQuery } from '@/services/api/cargo'
import { toSelectOptions } from '@/services/enums/options'
import {
  CargoLabelSource,
  LABEL_OUTPUT_FORMAT_LABELS,
  LABEL_SIZE_LABELS,
  LABEL_SOURCE_LABELS,
} from '@/services/enums/shipping'
import { Checkbox } from '@/ui/Checkbox'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { LabelTemplatePreview } from './LabelTemplatePreview'
import { LABEL_CONTENT_OPTIONS, toTemplateValues } from './templateValues'

/**
 * The loading dialog and the loaded form share the 'stored' title, so it doesn't change when the
 * form takes over.
 */
const TITLES = { new: 'Yeni Etiket Şablonu', stored: 'Etiket Şablonu Düzenle' }

interface LabelTemplateEditorProps {
  /** Undefined for a new record. */
  templateId?: string
  onClose: () => void
}

/**
 * An empty id counts as none and opens the form for a new template. The query is built in
 * StoredTemplate, so a new template loads no record.
 */
export const LabelTemplateEditor = ({ templateId, onClose }: LabelTemplateEditorProps) =>
  templateId ? <StoredTemplate templateId={templateId} onClose={onClose} /> : <TemplateForm onClose={onClose} />

/**
 * Required<> turns the optional id into a plain string, which the check in LabelTemplateEditor has
 * already ensured. The form is mounted inside the render function, so its initial values are
 * computed from the loaded record and not from an empty one.
 */
function StoredTemplate({ templateId, onClose }: Required<LabelTemplateEditorProps>) {
  return (
    <EditedRecord
      query={labelTemplateQuery(templateId)}
      title={TITLES.stored}
      errorText="Şablon yüklenemedi."
      onClose={onClose}
    >
      {stored => <TemplateForm template={stored} onClose={onClose} />}
    </EditedRecord>
  )
}

/**
 * `as const` keeps each name as a literal type. Without it, `values[name]` and the form handlers
 * would get a plain string, which doesn't tell the compiler which field is meant. These fields are
 * set through handleNumberChange, unlike the free texts below.
 */
const CHOICES = [
  { name: 'source', label: 'Kaynak', options: toSelectOptions(LABEL_SOURCE_LABELS) },
  { name: 'outputFormat', label: 'Çıktı Formatı', options: toSelectOptions(LABEL_OUTPUT_FORMAT_LABELS) },
  { name: 'size', label: 'Boyut', options: toSelectOptions(LABEL_SIZE_LABELS) },
] as const

/**
 * The form's refusal looks at the name alone, so these texts may stay empty.
 */
const TEXTS = [
  { name: 'headerText', label: 'Üst Yazı', placeholder: 'Etiketin üstünde görünecek metin' },
  { name: 'footerText', label: 'Alt Yazı', placeholder: 'Etiketin altında görünecek metin' },
  { name: 'logoUrl', label: 'Logo URL (opsiyonel)', placeholder: 'https://...' },
] as const

/**
 * A missing template means a new one. That choice sets the title, the success message and the
 * start values.
 */
function TemplateForm({ template, onClose }: { template?: LabelTemplate; onClose: () => void }) {
  const save = useWrite({
    // The id is optional because the same call saves new and stored templates. The idempotency key
    // goes along so that a repeated sending can be recognised as the same save.
    send: (data: LabelTemplateInput & { id?: string }, { idempotencyKey }) =>
      cargoApi.saveLabelTemplate(data, idempotencyKey),
    changes: ['documents'],
    done: template ? 'Şablon güncellendi' : 'Şablon oluşturuldu',
    failed: 'Şablon kaydedilemedi',
    onClose,
  })
  const form = useForm({
    initialValues: toTemplateValues(template),
    // Returns the text of the refusal, or undefined to let the form through. A name of two spaces
    // trims to '' and is refused. The trimmed text serves the check alone and isn't written back.
    refuse: ({ name }) => (name.trim() ? undefined : 'Şablon adı zorunludur'),
    onSubmit: save.run,
  })
  // Read on every render, so choosing the marketplace source shows its notice at once. The notice
  // only informs: the content checkboxes stay usable, and their values stay in the form.
  const { values } = form
  return (
    <RecordDialog
      title={template ? TITLES.stored : TITLES.new}
      size="5xl"
      noValidate
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-6 cw-sm:grid-cols-2">
        <div className="space-y-4">
          <FormField label="Ad" required>
            <TextInput placeholder="Örn: Standart 100x150 Etiket" {...form.field('name')} />
          </FormField>
          <div className="grid gap-4 cw-lg:grid-cols-3">
            {CHOICES.map(({ name, label, options }) => (
              <FormField key={name} label={label}>
                <SelectInput options={options} value={values[name]} onChange={form.handleNumberChange(name)} />
              </FormField>
            ))}
          </div>
          <div>
            <Checkbox checked={values.isDefault} onChange={form.handleChange('isDefault')}>
              Varsayılan Şablon
            </Checkbox>
          </div>
          {values.source === CargoLabelSource.MarketplaceProvided && (
            <Notice tone="blue">
              Pazaryeri etiketi seçildiğinde etiket görseli doğrudan pazaryerinden alınır; aşağıdaki içerik seçenekleri
              yalnızca kendi şablonlarınız için geçerlidir.
            </Notice>
          )}
          <fieldset>
            <legend className="mb-2 font-semibold">İçerik</legend>
            <div className="grid grid-cols-2 gap-2">
              {LABEL_CONTENT_OPTIONS.map(([name, label]) => (
                <Checkbox key={name} checked={values[name]} onChange={form.handleChange(name)}>
                  {label}
                </Checkbox>
              ))}
            </div>
          </fieldset>
          {TEXTS.map(({ name, label, placeholder }) => (
            <FormField key={name} label={label}>
              <TextInput placeholder={placeholder} {...form.field(name)} />
            </FormField>
          ))}
        </div>
        <LabelTemplatePreview template={values} />
      </div>
    </RecordDialog>
  )
}
