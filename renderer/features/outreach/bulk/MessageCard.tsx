/*
 * Edits the message of a bulk send, as plain text for SMS or as subject and HTML body for e-mail,
 * and inserts links at the caret. The parent owns the draft, and both typing and insertion report
 * partial changes to it. A link goes from one of the two dialogs through the shared onInsert,
 * takes the form that suits the channel and is put into the text by useCaretInsertion, which
 * afterwards restores focus and caret. Counter, remarks and preview for SMS are drawn from an
 * analysis that the parent supplies.
 */
import { Link, MessagesSquare, TriangleAlert } from 'lucide-react'
import { type ReactNode, useEffect, useRef, useState } from 'react'
import type { OutreachChannel } from '@/services/api/bulkOutreach'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { Panel } from '@/ui/Panel'
import { TextArea, TextInput } from '@/ui/TextInput'
import type { Draft } from './draft'
import { InsertChatLinkDialog } from './InsertChatLinkDialog'
import { InsertLinkDialog } from './InsertLinkDialog'
import { insertAtCaret, linkHtml } from './messageLinks'
import {
  EMAIL_OPT_OUT_INFO_TEXT,
  SMS_OPT_OUT_INFO_TEXT,
  type SmsMessageAnalysis,
  smsCounterText,
  unsupportedCharsWarning,
} from './smsText'

interface MessageCardProps {
  channel: OutreachChannel
  draft: Draft
  /**
   * Read in the SMS branch only, yet required for e-mail as well.
   */
  sms: SmsMessageAnalysis
  mayLinkChats: boolean
  /**
   * Gets only the changed fields. The receiver must merge them into the draft, or typing a subject
   * would lose the body.
   */
  onChange: (changes: Partial<Draft>) => void
}

export function MessageCard({ channel, draft, sms, mayLinkChats, onChange }: MessageCardProps) {
  const isSms = channel === 'sms'
  // Must name the draft field shown by the text area that carries the ref. With another field, the
  // caret's offset would be applied to a different text.
  const name = isSms ? 'message' : 'body'
  const { field, insert } = useCaretInsertion(draft[name], text => onChange({ [name]: text }))
  // One value for both dialogs, so they can't be open together.
  const [dialog, setDialog] = useState<'link' | 'chat' | null>(null)
  const dialogProps = {
    isHtml: !isSms,
    onClose: () => setDialog(null),
    onInsert(url: string, text: string) {
      // An SMS has no markup, so the bare address goes in and the link text is dropped. For e-mail
      // both are handed to linkHtml.
      insert(isSms ? url.trim() : linkHtml(url, text))
      setDialog(null)
    },
  }
  const buttons = (
    <div className="flex flex-wrap gap-2">
      <Button size="sm" look="secondary" icon={Link} onClick={() => setDialog('link')}>
        Bağlantı Ekle
      </Button>
      {mayLinkChats && (
        <Button size="sm" look="secondary" icon={MessagesSquare} onClick={() => setDialog('chat')}>
          Görüşme Linki Ekle (opsiyonel)
        </Button>
      )}
    </div>
  )
  return (
    <Panel title="Mesaj İçeriği">
      <div className="max-w-240 space-y-3">
        <p className="text-muted text-sm">
          Yer tutucu: <code>{'{Ad}'}</code> veya <code>{'{IsletmeAdi}'}</code> alıcı ismiyle değiştirilir.
        </p>
        {isSms ? (
          <>
            <FormField label="Mesaj" hidesLabel hint={smsCounterText(sms)}>
              <TextArea
                ref={field}
                rows={5}
                placeholder="SMS mesajınız..."
                value={draft.message}
                onChange={event => onChange({ message: event.target.value })}
              />
            </FormField>
            <SmsRemarks sms={sms} />
            {buttons}
            <SmsPreview sms={sms} />
            <Info>
              {SMS_OPT_OUT_INFO_TEXT} Eklediğiniz https:// bağlantıları telefonlarda tıklanabilir görünür (bağlantı
              karakter sayısına dahildir).
            </Info>
          </>
        ) : (
          <>
            <FormField label="Konu">
              <TextInput value={draft.subject} onChange={event => onChange({ subject: event.target.value })} />
            </FormField>
            <FormField label="İçerik (HTML destekli)">
              <TextArea
                ref={field}
                rows={8}
                className="font-mono"
                placeholder="<p>Merhaba {Ad},</p>..."
                value={draft.body}
                onChange={event => onChange({ body: event.target.value })}
              />
            </FormField>
            {buttons}
            <Info>{EMAIL_OPT_OUT_INFO_TEXT}</Info>
          </>
        )}
      </div>
      {dialog === 'link' && <InsertLinkDialog {...dialogProps} />}
      {dialog === 'chat' && <InsertChatLinkDialog {...dialogProps} />}
    </Panel>
  )
}

/**
 * Inserts pieces into a text field at its caret. The caret then stands behind the piece, so that several can follow.
 */
function useCaretInsertion(text: string, onChange: (text: string) => void) {
  // One ref serves both channels, because only one of the two text areas is rendered at a time.
  const field = useRef<HTMLTextAreaElement>(null)
  // A ref instead of state, so that setting it causes no render of its own. Undefined means that
  // no caret move is waiting.
  const nextCaret = useRef<number>(undefined)
  // When a kept text is shown again, the browser puts the caret in front of it.
  useEffect(() => field.current?.setSelectionRange(field.current.value.length, field.current.value.length), [])
  // An effect, because the dialog first gives the focus back to its button.
  useEffect(() => {
    // Having no dependency list, the effect runs after each render, so the position is taken out
    // and cleared at once. Without the reset, each later keystroke would throw the caret back to
    // the last insertion.
    const caret = nextCaret.current
    nextCaret.current = undefined
    if (caret === undefined) return
    field.current?.focus()
    field.current?.setSelectionRange(caret, caret)
  })
  const insert = (piece: string) => {
    // The field keeps its selectionStart while a dialog has the focus, so the piece lands where
    // the user left off. Of a selected range only the start counts. Without a mounted field, the
    // end of the text serves as the caret.
    const { value, caret } = insertAtCaret(text, piece, field.current?.selectionStart ?? text.length)
    // Stored before onChange, so that the render caused by the new text finds it. Moving the caret
    // right here would be too early, as the field still shows the old text.
    nextCaret.current = caret
    onChange(value)
  }
  return { field, insert }
}

/**
 * The error and the warning are independent and can show together. Only the error has the alert
 * role, so screen readers announce it.
 */
function SmsRemarks({ sms }: { sms: SmsMessageAnalysis }) {
  const warning = unsupportedCharsWarning(sms)
  return (
    <>
      {sms.lengthError && (
        <Notice tone="red" role="alert" className="flex gap-2">
          <TriangleAlert size={18} aria-hidden className="mt-0.5 shrink-0" />
          {sms.lengthError}
        </Notice>
      )}
      {warning && <Notice tone="amber">{warning}</Notice>}
    </>
  )
}

/**
 * Body and footer stand in one paragraph with their whitespace preserved. A line break between
 * them therefore has to be part of the texts; the markup adds none.
 */
const SmsPreview = ({ sms: { previewBody, previewFooter } }: { sms: SmsMessageAnalysis }) => (
  <section aria-label="Önizleme" className="rounded-md border border-line bg-sunken px-4 py-3">
    <h3 className="mb-1 font-medium text-sm">Önizleme</h3>
    <p className="whitespace-pre-wrap wrap-anywhere">
      {previewBody}
      <span className="text-faint">{previewFooter}</span>
    </p>
  </section>
)

const Info = ({ children }: { children: ReactNode }) => <Notice tone="blue">{children}</Notice>
