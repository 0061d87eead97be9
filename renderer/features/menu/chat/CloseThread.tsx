import { useState } from 'react'
import { menuChatApi } from '@/services/api/menuChat'
import { Button } from '@/ui/Button'
import { factsIn } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { isTenantMenuChatSender } from './conversation'
import { menuChatMessagesQuery } from './messagesQuery'

interface CloseThreadProps {
  threadId: string
  onClosed: () => void
  onError: (text: string) => void
}

export function CloseThread({ threadId, onClosed, onError }: CloseThreadProps) {
  const [isAsking, setAsking] = useState(false)
  const close = useWrite({
    send: menuChatApi.closeThread,
    // Only the guest's messages: one of the business's own is in the list before the server's answer names it.
    seen: factsIn(
      menuChatMessagesQuery(threadId),
      ({ messages }) => messages.findLast(({ senderType }) => !isTenantMenuChatSender(senderType))?.id,
    ),
    changes: ['messages'],
    failed: 'Sohbet kapatılamadı. Tekrar deneyin.',
    notifyFailure: onError,
    onDone: onClosed,
    onFailed: () => setAsking(false),
  })
  if (!isAsking) {
    return (
      <Button
        size="sm"
        look="secondary"
        title="Sohbeti kapat (kapalı sohbet yeniden AÇILMAZ)"
        onClick={() => setAsking(true)}
      >
        Sohbeti kapat
      </Button>
    )
  }
  return (
    <div className="flex flex-wrap items-center justify-end gap-2 text-sm">
      Kapatılsın mı?
      <Button size="sm" look="danger" busy={close.isPending && '…'} onClick={() => close.run(threadId)}>
        Evet, kapat
      </Button>
      <Button size="sm" look="secondary" onClick={() => setAsking(false)}>
        Vazgeç
      </Button>
    </div>
  )
}
