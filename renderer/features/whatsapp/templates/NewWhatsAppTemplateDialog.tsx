/*
 * Shows the form for a new WhatsApp template and submits it for Meta's approval. The form starts
 * from `EMPTY_TEMPLATE`, is checked by `templateRefusal` and passes through `toNewTemplate` before
 * it reaches the write, so the rules for the content live in `newTemplate` and the layout here.
 * The write reports the result, names the settings as changed and closes the dialog when it is
 * done.
 */
import { type NewWhatsAppTemplate, whatsAppApi } from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { rewriteTyped } from '@/ui/rewriteTyped'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { plainLowerCase } from '@/utils/text'
import { countTemplateVariables } from '../sending/templateText'
import { EMPTY_TEMPLATE, TEMPLATE_CATEGORIES, TEMPLATE_LANGUAGES, templateRefusal, toNewTemplate } from './newTemplate'

/**
 * The name is the one field set by hand: each change runs through `plainLowerCase` first.
 * Characters that this leaves in place, such as blanks, are still refused on submitting.
 */
export function NewWhatsAppTemplateDialog({ onClose }: { onClose: () => void }) {
  const create = useWrite({
    // The key comes from `useWrite` and has to travel with the request: it is what lets the
    // service tell a repeated request from a second template.
    send: (template: NewWhatsAppTemplate, { idempotencyKey }) => whatsAppApi.createTemplate(template, idempotencyKey),
    changes: ['settings'],
    done: 'Şablon oluşturuldu — Meta onayına gönderildi',
    failed: 'Şablon oluşturulamadı',
    errorText: whatsAppErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: EMPTY_TEMPLATE,
    refuse: templateRefusal,
    // Converts at the last moment, so the form keeps the text exactly as typed while the request
    // gets the trimmed one.
    onSubmit: values => create.run(toNewTemplate(values)),
  })
  // Read directly for the parts that follow the typing: the hint of the chosen category and the
  // number of variables. That number is the highest placeholder, so a text with just {{3}} shows
  // 3.
  const { values } = form
  return (
    <RecordDialog
      isFinal
      title="Yeni WhatsApp Şablonu"
      subtitle="Şablon Meta onayına gönderilir; onaylanana kadar gönderilemez."
      size="2xl"
      noValidate
      submitLabel="Onaya Gönder"
      savingLabel="Gönderiliyor..."
      form={form}
      save={create}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Şablon Adı" required hint="Küçük harf, rakam ve _ kullanın." className="cw-sm:col-span-2">
          <TextInput
            className="font-mono"
            placeholder="odeme_link_bilgi"
            value={values.name}
            onChange={event => form.setValue('name', rewriteTyped(event.target, plainLowerCase))}
          />
        </FormField>
        <FormField label="Dil" required>
          <SelectInput options={TEMPLATE_LANGUAGES} {...form.field('language')} />
        </FormField>
        <FormField
          label="Kategori"
          required
          hint={TEMPLATE_CATEGORIES.find(({ value }) => value === values.category)?.hint}
        >
          <SelectInput options={TEMPLATE_CATEGORIES} {...form.field('category')} />
        </FormField>
        <FormField label="Başlık (opsiyonel)" className="cw-sm:col-span-2">
          <TextInput placeholder="örn: Ödeme Bilgilendirmesi" {...form.field('headerText')} />
        </FormField>
        <FormField
          label="Şablon Metni"
          required
          className="cw-sm:col-span-2"
          hint={
            <>
              Değişkenleri {'{{1}}, {{2}}'} biçiminde yazın. Tespit edilen değişken sayısı:{' '}
              <strong>{countTemplateVariables(values.bodyText)}</strong>
            </>
          }
        >
          <TextArea
            rows={4}
            placeholder="Sayın {{1}}, {{2}} TL tutarındaki ödemeniz için: {{3}}"
            {...form.field('bodyText')}
          />
        </FormField>
        <FormField label="Alt Bilgi (opsiyonel)" className="cw-sm:col-span-2">
          <TextInput placeholder="örn: İşletme adınız" {...form.field('footerText')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
