/*
 * Shows the field for answering a visitor while the session is active, and a short notice
 * otherwise. The typed text lives in a draft store for each session, so it does not depend on this
 * component staying mounted. Sending passes the trimmed text to `useWrite`; on success the draft
 * is cleared and the stored message is merged into the cached thread.
 */
import { useQueryClient } from '@tanstack/react-query'
import { SendHorizontal } from 'lucide-react'
import { useRef, useState } from 'react'
import toast from 'react-hot-toast'
import { useStore } from 'zustand'
import {
  OUTREACH_MESSAGE_MAX,
  type OutreachChatSession,
  outreachChatApi,
  outreachChatErrorMessage,
} from '@/services/api/outreachChat'
import { changeThread, mergeChatMessages, outreachThreadQuery } from '@/services/api/outreachThread'
import { Button } from '@/ui/Button'
import { LengthCounter } from '@/ui/LengthCounter'
import { factsIn, ifKnown } from '@/ui/seenFacts'
import { goOnWriting, sendOnEnter } from '@/ui/sendOnEnter'
import { TextArea } from '@/ui/TextInput'
import { emptySent } from '@/ui/textDraft'
import { useWrite } from '@/ui/useWrite'
import { chatDraft } from './drafts'

/**
 * Indexed by status, so each status other than 'active' needs a text here.
 */
const NO_COMPOSER = {
  closed: 'Görüşme sonlandırıldı.',
  pending: 'Ziyaretçi doğrulamayı tamamlayınca mesaj yazabilirsiniz.',
}

export const Composer = ({ session }: { session: OutreachChatSession }) => {
  const { id, status, adminJoined } = session
  if (status !== 'active')
    return <p className="border-line border-t bg-sunken px-4 py-3 text-center text-muted">{NO_COMPOSER[status]}</p>
  return <MessageField sessionId={id} hasJoined={adminJoined} />
}

/** A component of its own, so that typing renders only this field. */
function MessageField({ sessionId, hasJoined }: { sessionId: string; hasJoined: boolean }) {
  const client = useQueryClient()
  const field = useRef<HTMLTextAreaElement>(null)
  const draft = chatDraft(sessionId)
  const { text } = useStore(draft)
  // This trimmed text is what gets sent, while the length limit and the counter go by the text as
  // typed.
  const message = text.trim()
  // A copy for the pending bubble, which must keep showing what was sent even if the draft changes
  // meanwhile.
  const [sent, setSent] = useState('')
  // The idempotency key goes along as `clientMessageId`, which ties the message to this write.
  // `seen` takes the id of the last message by an administrator, so an answer from a colleague
  // shows up as a changed fact.
  const answer = useWrite({
    send: (body: string, { idempotencyKey }) =>
      outreachChatApi.sendMessage(sessionId, { body, clientMessageId: idempotencyKey }),
    about: draft,
    // Two administrators must not both answer the same visitor.
    seen: ifKnown(
      factsIn(
        outreachThreadQuery(sessionId),
        ({ messages }) => messages.findLast(({ senderType }) => senderType === 'admin')?.id,
      ),
    ),
    changes: ['messages'],
    failed: 'Mesaj gönderilemedi.',
    errorText: outreachChatErrorMessage,
    // Merging goes by id, so a message that has already reached the thread by another way is not
    // added twice.
    onDone(stored, body) {
      emptySent(draft, body)
      changeThread(client, sessionId, held => ({ ...held, messages: mergeChatMessages(held.messages, [stored]) }))
    },
  })
  const isTooLong = text.length > OUTREACH_MESSAGE_MAX
  // The key handler calls this too, and the button's disabled state does not cover it, so the
  // checks are repeated here. Empty text and a send in progress are ignored silently, while too
  // long a text gets a message. `setSent` comes before `run`, so that the bubble has its text when
  // the pending state begins.
  const send = () => {
    if (!message || answer.isPending) return
    if (isTooLong) return toast.error(`Mesaj en fazla ${OUTREACH_MESSAGE_MAX} karakter olabilir.`)
    setSent(message)
    answer.run(message)
    goOnWriting(field.current)
  }
  return (
    <div className="border-line border-t p-3">
      {answer.isPending && (
        <div role="status" className="mb-2 ml-auto w-fit max-w-[75%] opacity-60">
          <p className="line-clamp-3 whitespace-pre-wrap rounded-lg bg-accent px-3 py-2 text-on-accent wrap-anywhere">
            {sent}
          </p>
          <p className="text-right text-faint text-xs">Gönderiliyor…</p>
        </div>
      )}
      <div className="flex items-end gap-2">
        <TextArea
          ref={field}
          aria-label="Mesaj"
          rows={2}
          className="min-h-0! resize-none"
          placeholder={
            hasJoined
              ? 'Mesajınızı yazın (Enter gönderir, Shift+Enter yeni satır)'
              : 'Mesaj gönderirseniz görüşmeye otomatik katılırsınız'
          }
          value={text}
          onChange={event => draft.setState({ text: event.target.value })}
          onKeyDown={sendOnEnter(send, answer.isPending)}
        />
        <Button
          icon={SendHorizontal}
          busy={answer.isPending && 'Gönder'}
          disabled={!message || isTooLong}
          onClick={send}
        >
          Gönder
        </Button>
      </div>
      <LengthCounter length={text.length} max={OUTREACH_MESSAGE_MAX} />
    </div>
  )
}
