/*
 * Lets the user pick an approved WhatsApp template, fill in its variables and send it to a
 * conversation. The main component holds the chosen template and its values, which must change
 * together: `choose` replaces both, so there is one entry for each number up to the highest
 * placeholder. The list reports a choice upwards, the value fields report a new array upwards, and
 * the preview is worked out from both. `submit` then trims the values and hands them to the shared
 * write, which closes the dialog when it is done.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import {
  type TemplateMessage,
  type WhatsAppTemplate,
  whatsAppApi,
  whatsAppTemplatesQuery,
} from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { WhatsAppTemplateStatus } from '@/services/enums/whatsapp'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { IfCanOpen } from '@/ui/pageAccess'
import { RecordDialog } from '@/ui/RecordDialog'
import { factsIn, ifKnown } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { PAYMENT_MESSAGING_SETTINGS_PATHS } from '@/utils/paths'
import { isFromStaff, threadQuery } from '../inbox/conversationCache'
import { countTemplateVariables, previewTemplate } from './templateText'

interface WhatsAppTemplateSendDialogProps {
  conversationId: string
  onClose: () => void
}

/** The only way to write to a customer who has been silent for more than a day. */
export function WhatsAppTemplateSendDialog({ conversationId, onClose }: WhatsAppTemplateSendDialogProps) {
  const client = useQueryClient()
  const templates = useQuery(whatsAppTemplatesQuery())
  const [chosen, setChosen] = useState<WhatsAppTemplate | null>(null)
  // The entry at index 0 belongs to {{1}}, the one at index 1 to {{2}}, and so on. The same order
  // goes out as `parameters`.
  const [values, setValues] = useState<string[]>([])
  // `changes` is empty because the one query refreshed here is the thread, and `send` invalidates
  // that itself, whether the request succeeds or fails. `void` keeps the sending from waiting for
  // it.
  const send = useWrite({
    // Refreshes the conversation after a lost answer too: the user sees there whether the message was sent, and `seen`
    // doesn't take it for a colleague's.
    send: (message: TemplateMessage, { idempotencyKey }) =>
      whatsAppApi
        .sendTemplate(conversationId, message, idempotencyKey)
        .finally(() => void client.invalidateQueries({ queryKey: threadQuery(conversationId).queryKey })),
    // Two colleagues must not both write to the same customer.
    seen: ifKnown(factsIn(threadQuery(conversationId), ({ rows }) => rows.findLast(isFromStaff)?.id)),
    changes: [],
    done: 'Şablon mesajı gönderildi',
    failed: 'Şablon gönderilemedi',
    errorText: whatsAppErrorText,
    onClose,
  })
  // Choosing a template drops the values typed for the former one, even if it is the same template
  // again.
  const choose = (template: WhatsAppTemplate) => {
    setChosen(template)
    // A text with {{1}} and {{3}} gives three empty strings, so the user must also fill in a
    // second value that the text doesn't show.
    setValues(Array.from({ length: countTemplateVariables(template.bodyText) }, () => ''))
  }
  // Blanks alone don't count as a value. For a template without variables the array is empty and
  // `every` gives true, so it can be sent at once; before a choice it is true too, which is why
  // `chosen` is checked separately.
  const isComplete = values.every(value => value.trim())
  const submit = () => {
    if (!chosen || !isComplete) return
    const { name, language } = chosen
    // Trimming happens here and not while typing, so blanks between words can be typed normally. A
    // template without a language is sent as Turkish.
    send.run({ templateName: name, language: language || 'tr', parameters: values.map(value => value.trim()) })
  }

  return (
    <RecordDialog
      isFinal
      title="Onaylı Şablon Gönder"
      subtitle="24 saatlik pencere kapalıyken yalnızca Meta onaylı şablonlar gönderilebilir"
      size="2xl"
      submitLabel="Şablonu Gönder"
      savingLabel="Gönderiliyor..."
      cancelLabel="Vazgeç"
      canSubmit={chosen !== null && isComplete}
      save={send}
      onSubmit={submit}
      onClose={onClose}
    >
      <ApprovedTemplates query={templates} chosenId={chosen?.id} onChoose={choose} />
      {chosen && <TemplateValues template={chosen} values={values} onChange={setValues} isComplete={isComplete} />}
    </RecordDialog>
  )
}

interface ApprovedTemplatesProps {
  query: { data?: WhatsAppTemplate[]; error: unknown }
  chosenId: string | undefined
  onChoose: (template: WhatsAppTemplate) => void
}

function ApprovedTemplates({ query: { data, error }, chosenId, onChoose }: ApprovedTemplatesProps) {
  // The error is shown only while there is no data. If a later refresh fails, the templates
  // already loaded stay usable.
  if (!data)
    return error ? (
      <p className="text-red-ink">{whatsAppErrorText(error, 'Şablonlar yüklenemedi')}</p>
    ) : (
      <p className="text-faint">Yükleniyor...</p>
    )
  // The query brings templates of other statuses too. If none of them is approved, the user gets
  // the same hint as with no templates at all.
  const approved = data.filter(({ status }) => status === WhatsAppTemplateStatus.Approved)
  if (approved.length === 0) return <NoTemplates />
  return (
    <ul aria-label="Onaylı şablonlar" className="max-h-64 space-y-2 overflow-y-auto p-0.5">
      {approved.map(template => (
        <li key={template.id}>
          <button
            type="button"
            aria-pressed={template.id === chosenId}
            className="w-full rounded-md border border-line-strong px-4 py-2 text-left hover:bg-sunken aria-pressed:border-accent aria-pressed:bg-accent-soft aria-pressed:text-accent-ink"
            onClick={() => onChoose(template)}
          >
            <span className="flex flex-wrap items-center gap-2">
              <span className="mr-auto font-medium wrap-anywhere">{template.name}</span>
              <ToneBadge tone="gray">{template.language}</ToneBadge>
              <ToneBadge tone="blue">{template.category}</ToneBadge>
            </span>
            <span className="line-clamp-2 text-sm">{template.bodyText}</span>
          </button>
        </li>
      ))}
    </ul>
  )
}

function NoTemplates() {
  const navigate = useWorkspaceNavigate()
  return (
    <div className="space-y-3 text-center">
      <p className="text-muted">
        Onaylanmış şablonunuz yok. Şablonlar sayfasından Meta'dan senkronlayabilir veya yeni şablon oluşturabilirsiniz.
      </p>
      <IfCanOpen page={PAYMENT_MESSAGING_SETTINGS_PATHS.whatsappTemplates}>
        <Button look="secondary" onClick={() => navigate(PAYMENT_MESSAGING_SETTINGS_PATHS.whatsappTemplates)}>
          Şablon Yönetimine Git
        </Button>
      </IfCanOpen>
    </div>
  )
}

interface TemplateValuesProps {
  template: WhatsAppTemplate
  /**
   * Owned by the dialog and read-only here: `with` makes a copy with one entry replaced, so the
   * state is never changed in place.
   */
  values: readonly string[]
  isComplete: boolean
  onChange: (values: string[]) => void
}

/**
 * The template's id is part of each field's key, so another template gets fresh inputs instead of
 * taking over the focus and state of the former ones. Labels count from 1, as the placeholders do:
 * index 0 is labelled {{1}}.
 */
const TemplateValues = ({ template, values, isComplete, onChange }: TemplateValuesProps) => (
  <div className="mt-4 space-y-3">
    {values.length === 0 && <p className="text-muted">Bu şablonda doldurulacak değişken yok.</p>}
    {values.map((value, index) => (
      <FormField key={`${template.id} ${index}`} label={`{{${index + 1}}} değeri`} required>
        <TextInput value={value} onChange={event => onChange(values.with(index, event.target.value))} />
      </FormField>
    ))}
    {!isComplete && (
      <Notice tone="amber">Tüm değişkenler doldurulmalıdır — boş değişkenli şablonu Meta reddeder.</Notice>
    )}
    <section>
      <h3 className="mb-1 font-semibold">Önizleme</h3>
      <p className="whitespace-pre-line rounded-md bg-sunken px-4 py-3 wrap-anywhere">
        {previewTemplate(template.bodyText, values)}
      </p>
    </section>
  </div>
)
