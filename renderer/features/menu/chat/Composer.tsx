import { useQueryClient } from '@tanstack/react-query'
import { SendHorizontal } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { menuChatApi } from '@/services/api/menuChat'
import { Button } from '@/ui/Button'
import { sendOnEnter } from '@/ui/sendOnEnter'
import { TextArea } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import {
  MENU_CHAT_MESSAGE_MAX,
  mergeMenuChatMessages,
  readSentMenuChatMessage,
  validateMenuChatMessage,
} from './conversation'
import { menuChatMessagesQuery } from './messagesQuery'

interface ComposerProps {
  threadId: string
  draft: string
  onDraft: (draft: string) => void
  onSent: () => void
  onError: (text: string) => void
}

/** The field for an answer. Its text stays until the server has it. */
export function Composer({ threadId, draft, onDraft, onSent, onError }: ComposerProps) {
  const queryClient = useQueryClient()
  const field = useRef<HTMLTextAreaElement>(null)
  useEffect(() => field.current?.focus(), [])
  const { text, canSend, tooLong } = validateMenuChatMessage(draft)
  const answer = useWrite({
    send: (message: string, { idempotencyKey }) => menuChatApi.sendMessage(threadId, message, idempotencyKey),
    changes: ['messages'],
    failed: 'Mesaj gönderilemedi. Tekrar deneyin.',
    tellFailure: onError,
    onDone: data => {
      const sent = readSentMenuChatMessage(data)
      if (sent)
        queryClient.setQueryData(
          menuChatMessagesQuery(threadId).queryKey,
          page => page && { ...page, messages: [...mergeMenuChatMessages(page.messages, [sent])] },
        )
      onSent()
    },
  })
  const send = () => {
    if (!canSend) return
    onError('')
    answer.run(text)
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
          // Not `disabled`: the field would lose the focus.
          readOnly={answer.isPending}
          value={draft}
          onChange={event => onDraft(event.target.value)}
          onKeyDown={sendOnEnter(send)}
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
