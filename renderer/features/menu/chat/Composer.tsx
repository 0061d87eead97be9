import { useQueryClient } from '@tanstack/react-query'
import { SendHorizontal } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { useStore } from 'zustand'
import { menuChatApi } from '@/services/api/menuChat'
import { Button } from '@/ui/Button'
import { factsIn, ifKnown } from '@/ui/seenFacts'
import { goOnWriting, sendOnEnter } from '@/ui/sendOnEnter'
import { TextArea } from '@/ui/TextInput'
import { emptySent, keptTextDrafts } from '@/ui/textDraft'
import { useWrite } from '@/ui/useWrite'
import {
  isTenantMenuChatSender,
  MENU_CHAT_MESSAGE_MAX,
  mergeMenuChatMessages,
  readSentMenuChatMessage,
  validateMenuChatMessage,
} from './conversation'
import { menuChatMessagesQuery } from './messagesQuery'

interface ComposerProps {
  threadId: string
  onError: (text: string) => void
}

/** Unsent texts of the business, one for each chat. */
const answerDraft = keptTextDrafts({ title: 'Canlı Destek', page: '/qr-menu' })

/** The field for an answer. Its text stays until the server has it. */
export function Composer({ threadId, onError }: ComposerProps) {
  const queryClient = useQueryClient()
  const field = useRef<HTMLTextAreaElement>(null)
  useEffect(() => field.current?.focus(), [])
  const draft = answerDraft(threadId)
  const typed = useStore(draft).text
  const { text, canSend, tooLong } = validateMenuChatMessage(typed)
  const answer = useWrite({
    send: (message: string, { idempotencyKey }) => menuChatApi.sendMessage(threadId, message, idempotencyKey),
    about: draft,
    // Two colleagues must not both answer the same guest.
    seen: ifKnown(
      factsIn(
        menuChatMessagesQuery(threadId),
        ({ messages }) => messages.findLast(({ senderType }) => isTenantMenuChatSender(senderType))?.id,
      ),
    ),
    changes: ['messages'],
    failed: 'Mesaj gönderilemedi. Tekrar deneyin.',
    notifyFailure: onError,
    onDone(data, message) {
      const sent = readSentMenuChatMessage(data)
      if (sent)
        queryClient.setQueryData(
          menuChatMessagesQuery(threadId).queryKey,
          page => page && { ...page, messages: [...mergeMenuChatMessages(page.messages, [sent])] },
        )
      emptySent(draft, message)
    },
  })
  const send = () => {
    if (!canSend) return
    onError('')
    answer.run(text)
    goOnWriting(field.current)
  }
  return (
    <div className="border-line border-t p-3">
      <div className="flex items-end gap-2">
        <TextArea
          ref={field}
          aria-label="Mesaj"
          rows={2}
          className="min-h-0! resize-none"
          placeholder="Mesaj yazın…"
          value={typed}
          onChange={event => draft.setState({ text: event.target.value })}
          onKeyDown={sendOnEnter(send, answer.isPending)}
        />
        <Button
          icon={SendHorizontal}
          aria-label="Gönder"
          busy={answer.isPending && '…'}
          disabled={!canSend}
          onClick={send}
        />
      </div>
      {tooLong && (
        <p className="mt-1 text-red-ink text-xs">
          Mesaj çok uzun ({text.length}/{MENU_CHAT_MESSAGE_MAX}). Kısaltın.
        </p>
      )}
    </div>
  )
}
