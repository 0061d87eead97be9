/*
 * Lets either side write a reply to a ticket, and the support team also an internal note. Text,
 * note flag and staged files live in a store found by side and ticket, not in the component, so
 * they outlast it and are shared by the views of that ticket. Typing updates the store, sending
 * passes a snapshot of it to useWrite, and success resets the store for the next message. While a
 * send is pending, the inputs are locked so that the draft stays equal to what was sent.
 */
import { Send, StickyNote } from 'lucide-react'
import { useEffect } from 'react'
import { useStore } from 'zustand'
import { supportErrorText } from '@/services/api/supportErrors'
import {
  type SupportTicket,
  type SupportTicketMessage,
  supportTicketsAdminApi,
  supportTicketsApi,
} from '@/services/api/supportTickets'
import { SUPPORT_TICKET_MESSAGE_MAX, SupportTicketAuthorType } from '@/services/enums/support'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { LengthCounter } from '@/ui/LengthCounter'
import { Panel } from '@/ui/Panel'
import { SupportAttachmentPicker } from '@/ui/SupportAttachmentPicker'
import { factsIn } from '@/ui/seenFacts'
import { TextArea } from '@/ui/TextInput'
import { useOpenQuestion } from '@/ui/useOpenQuestion'
import { useWrite } from '@/ui/useWrite'
import { ticketFiles } from '../ticketFiles'
import { supportTicketDetailKey } from '../useSupportTicket'
import { replyDraft, uploadingOf } from './drafts'

interface ComposerProps {
  /**
   * Narrowed to what the composer needs: the id for the draft and the requests, and the two counts
   * for the attachment picker.
   */
  ticket: Pick<SupportTicket, 'id' | 'remainingAttachmentSlots' | 'attachmentCount'>
  admin: boolean
  compact: boolean
}

interface Draft {
  body: string
  isInternalNote: boolean
  attachmentIds?: string[]
}

/**
 * Compares the author's type, not the person, so a message from any colleague counts. Closing a
 * ticket uses it as well.
 */
export const isFromTeam = ({ authorType }: SupportTicketMessage) => authorType === SupportTicketAuthorType.Admin

/** The field for a reply. Polls and colleagues' changes of the ticket don't affect its text. */
export function Composer({ ticket, admin, compact }: ComposerProps) {
  // The draft's key, such as `team 5` or `business 5`. The prefix keeps the two sides' drafts
  // apart, and replyDraft also reads it to decide which list an unsent draft points to, so `team`
  // can't be renamed here alone.
  const name = `${admin ? 'team' : 'business'} ${ticket.id}`
  const draft = replyDraft(name)
  const { text, isNote, files: staged, isUploading } = useStore(draft)
  // A change may be a new list or a function of the old one. The function form is applied to the
  // store's current files, not to those of this render, so a change that arrives after an upload
  // doesn't undo one made in the meantime.
  const files = ticketFiles(admin ? supportTicketsAdminApi : supportTicketsApi, staged, change =>
    draft.setState(before => ({ files: typeof change === 'function' ? change(before.files) : change })),
  )
  // Leaving without a text unchecks "internal note": if forgotten, it would hide the next reply from the customer.
  useEffect(() => () => void (draft.getState().text.trim() || draft.setState({ isNote: false })), [draft])
  const reply = useWrite({
    // The note flag is taken out of the message first and added back for the team alone, so a
    // business's request never carries it. The idempotency key goes along as a separate argument.
    send: ({ isInternalNote, ...message }: Draft, { idempotencyKey }) =>
      admin
        ? supportTicketsAdminApi.addMessage(ticket.id, { ...message, isInternalNote }, idempotencyKey)
        : supportTicketsApi.addMessage(ticket.id, message, idempotencyKey),
    about: draft,
    // Two colleagues of the support team must not both answer the same question.
    seen: admin
      ? factsIn(
          { queryKey: supportTicketDetailKey(ticket.id, admin) },
          ({ messages }: SupportTicket) => messages?.findLast(isFromTeam)?.id,
        )
      : undefined,
    changes: ['messages'],
    // Reads the flag from the message that was sent, so the text fits it whatever the draft holds
    // by then.
    done: (_, { isInternalNote }) => (isInternalNote ? 'İç not eklendi.' : 'Yanıtınız gönderildi.'),
    failed: 'Yanıt gönderilemedi.',
    errorText: supportErrorText,
    // Puts text, note flag, files and upload flag back to their initial values. Without this the
    // sent reply would still be in the field, ready to go out twice.
    onDone: () => draft.setState(draft.getInitialState()),
  })
  // Surrounding spaces are neither sent nor held against the limit: `  Hi ` has a body of 2
  // characters. The counter above the field gets the text as typed and would show 5.
  const body = text.trim()
  // The text alone decides this flag; staged files without a text leave it false.
  useOpenQuestion(reply, body !== '')
  const isTooLong = body.length > SUPPORT_TICKET_MESSAGE_MAX
  // The send button needs a text, so files can't go out on their own. It also waits for a running
  // upload, whose file would otherwise be missing from the ids passed to the request.
  return (
    <Panel
      title={isNote ? 'İç Not Ekle' : 'Yanıt Yaz'}
      actions={<LengthCounter length={text.length} max={SUPPORT_TICKET_MESSAGE_MAX} />}
    >
      {/* The draft is kept when the user leaves the page. */}
      <div data-loses-nothing className="space-y-3">
        {admin && (
          <Checkbox
            checked={isNote}
            disabled={reply.isPending}
            hint="İşaretlenirse mesaj yalnızca destek ekibine görünür ve müşteriye e-posta GÖNDERİLMEZ."
            className={`rounded-md p-3 ${isNote ? 'bg-amber-soft text-amber-ink' : 'bg-sunken'}`}
            onChange={event => draft.setState({ isNote: event.target.checked })}
          >
            İç Not — müşteri görmez
          </Checkbox>
        )}
        <div>
          <TextArea
            aria-label={isNote ? 'İç not' : 'Yanıt'}
            rows={compact ? 3 : 5}
            error={isTooLong}
            placeholder={isNote ? 'Yalnızca destek ekibinin göreceği notu yazın...' : 'Yanıtınızı yazın...'}
            // Not `disabled`: the field would lose the focus.
            readOnly={reply.isPending}
            value={text}
            onChange={event => draft.setState({ text: event.target.value })}
          />
          {isTooLong && (
            <p className="text-red-ink text-xs">
              Mesaj en fazla {SUPPORT_TICKET_MESSAGE_MAX} karakter olabilir. Lütfen kısaltın.
            </p>
          )}
        </div>
        <SupportAttachmentPicker
          {...files.picker}
          uploading={uploadingOf(draft)}
          label="Yanıta Ek Dosya"
          remainingSlots={ticket.remainingAttachmentSlots}
          existingCount={ticket.attachmentCount}
          disabled={reply.isPending}
        />
        <div className="flex justify-end">
          <Button
            look={isNote ? 'warning' : 'primary'}
            icon={isNote ? StickyNote : Send}
            busy={reply.isPending && (isNote ? 'İç Notu Kaydet' : 'Yanıtı Gönder')}
            disabled={!body || isTooLong || isUploading}
            onClick={() => reply.run({ body, isInternalNote: isNote, attachmentIds: files.attachmentIds })}
          >
            {isNote ? 'İç Notu Kaydet' : 'Yanıtı Gönder'}
          </Button>
        </div>
      </div>
    </Panel>
  )
}
