/*
 * Shows the field in which an employee answers a chat, or a notice once only approved templates
 * may go out. The typed text lives in a store for each conversation id, outside the component, so
 * it outlives a change of chat and a failed request. Enter and the send button share one function,
 * which hands the trimmed text to the write. The write carries the last message of a colleague
 * that the user could see, and after either outcome the thread is refreshed from the server.
 */
import { useQueryClient } from '@tanstack/react-query'
import { LayoutTemplate, SendHorizontal } from 'lucide-react'
import { useRef, useState } from 'react'
import toast from 'react-hot-toast'
import { useStore } from 'zustand'
import { whatsAppApi } from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { Button, IconButton } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { factsIn, ifKnown } from '@/ui/seenFacts'
import { goOnWriting, sendOnEnter } from '@/ui/sendOnEnter'
import { TextArea } from '@/ui/TextInput'
import { emptySent, keptTextDrafts } from '@/ui/textDraft'
import { useWrite } from '@/ui/useWrite'
import { readResponseErrorCode } from '@/utils/apiErrors'
import { isFromStaff, refreshThread, threadQuery } from './conversationCache'

/**
 * Counted on the untrimmed text: spaces at the ends use up room although they aren't sent.
 */
const MESSAGE_MAX = 4096

interface ComposerProps {
  conversationId: string
  /** Whether the user can see the messages. */
  isLoaded: boolean
  /**
   * If false, the field and the send button are disabled. The template button stays usable.
   */
  isConnected: boolean
  /**
   * If false, a notice takes the place of the field. The draft stays in its store and shows again
   * when the window reopens.
   */
  isWindowOpen: boolean
  onChooseTemplate: () => void
}

/** Unsent texts, by conversation id. */
const answerDraft = keptTextDrafts({ title: 'WhatsApp', page: '/whatsapp' })

/** The field for an answer. Its text is kept until the server has it, also while only templates may be sent. */
export function Composer({ conversationId, isLoaded, isConnected, isWindowOpen, onChooseTemplate }: ComposerProps) {
  const client = useQueryClient()
  const field = useRef<HTMLTextAreaElement>(null)
  const draft = answerDraft(conversationId)
  const { text } = useStore(draft)
  // The set is changed in place, so adding a text causes no render. It begins empty with each
  // mount and holds only what was sent from this one.
  const [sentTexts] = useState(() => new Set<unknown>())
  const answer = useWrite({
    // The text is noted before the request starts, so that the user's own message is already
    // skipped if the thread shows it before the answer comes. Example: the thread ends with a
    // colleague's "A", then the user's "B". With "B" in the set, the last foreign message is still
    // "A".
    send(message: string, { idempotencyKey }) {
      sentTexts.add(message)
      return whatsAppApi.sendMessage(conversationId, message, idempotencyKey)
    },
    about: draft,
    // Two colleagues must not both answer the same message. The user's own may reach the thread after the next one.
    seen: isLoaded
      ? ifKnown(
          factsIn(
            threadQuery(conversationId),
            ({ rows }) => rows.filter(isFromStaff).findLast(({ body }) => !sentTexts.has(body))?.id,
          ),
        )
      : undefined,
    changes: [],
    failed: 'Mesaj gönderilemedi',
    errorText: whatsAppErrorText,
    // The field stays editable while the request runs, so the draft may differ from `sent` by now.
    // Therefore both are handed over.
    onDone(_, sent) {
      emptySent(draft, sent)
      refreshThread(client, conversationId)
    },
    onFailed(error) {
      // The message may have been sent although the answer got lost. If so, the refreshed thread shows it.
      refreshThread(client, conversationId)
      // The server can refuse although this page still showed an open window. The draft isn't
      // emptied here, so the text waits behind the dialog.
      if (readResponseErrorCode(error) === 'WINDOW_CLOSED') onChooseTemplate()
    },
  })
  const message = text.trim()
  const send = () => {
    // The button is disabled in these cases, but Enter in a field with only spaces also ends up
    // here.
    if (!message || !isConnected) return
    if (isWindowOpen) {
      answer.run(message)
      return goOnWriting(field.current)
    }
    toast.error('24 saatlik yanıt penceresi kapalı — yalnızca onaylı şablon gönderebilirsiniz.')
    onChooseTemplate()
  }

  return (
    <div className="border-line border-t p-3">
      {isWindowOpen ? (
        <div className="flex items-end gap-2">
          <TextArea
            ref={field}
            aria-label="Mesaj"
            rows={2}
            maxLength={MESSAGE_MAX}
            className="min-h-0! resize-none"
            placeholder={
              isConnected
                ? 'Mesajınızı yazın... (Enter ile gönder, Shift+Enter ile alt satır)'
                : 'WhatsApp hesabı bağlı değil — mesaj gönderilemez'
            }
            disabled={!isConnected}
            value={text}
            onChange={event => draft.setState({ text: event.target.value })}
            onKeyDown={sendOnEnter(send, answer.isPending)}
          />
          <IconButton
            icon={LayoutTemplate}
            label="Onaylı şablon gönder"
            className="size-10"
            onClick={onChooseTemplate}
          />
          <Button
            icon={SendHorizontal}
            aria-label="Gönder"
            busy={answer.isPending && '…'}
            disabled={!isConnected || !message}
            onClick={send}
          />
        </div>
      ) : (
        <Notice tone="amber" className="flex flex-wrap items-center gap-3">
          <div className="min-w-48 flex-1">
            <p className="font-medium">24 saatlik yanıt penceresi kapandı — yalnızca onaylı şablon gönderilebilir</p>
            <p className="text-sm">
              Müşteri size yeni bir mesaj gönderdiğinde pencere 24 saat için yeniden açılır. O zamana kadar Meta
              tarafından onaylanmış bir şablon kullanmanız gerekir.
            </p>
          </div>
          <Button look="secondary" icon={LayoutTemplate} onClick={onChooseTemplate}>
            Şablon Seç
          </Button>
        </Notice>
      )}
      {!isConnected && (
        <p className="mt-2 text-muted text-sm">
          WhatsApp Business hesabınız bağlı değil; mesaj gönderilemez. Bağlantıyı işletme sahibi WhatsApp {'>'} Bağlantı
          sayfasından kurabilir.
        </p>
      )}
    </div>
  )
}
