/*
 * Shows one chat: its header, its messages, the field for an answer and the dialogs for templates
 * and payment links. The messages come from the cached thread, which the first load, the refreshes
 * and the button for older messages all update. From the thread the pane derives whether the reply
 * window is open and whether the user can see what a write refers to. The header and the field
 * hand that knowledge to their writes, so that nobody acts on a chat that has moved on unseen.
 * Dialogs are opened through callbacks from both, but their state is held here.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Archive, ArchiveRestore, Link } from 'lucide-react'
import { memo, useEffect, useState } from 'react'
import { type WhatsAppConversation, whatsAppApi } from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { WhatsAppMessageDirection } from '@/services/enums/whatsapp'
import { useModuleEnabled } from '@/shell/app/useModuleEnabled'
import { Button, IconButton } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { MessageLog } from '@/ui/MessageLog'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { ToneBadge } from '@/ui/ToneBadge'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { useWrite } from '@/ui/useWrite'
import { showApiErrorToast } from '@/utils/apiErrors'
import { formatPhoneDisplay } from '@/utils/phones'
import { WhatsAppMessageBubble } from '../messages/WhatsAppMessageBubble'
import { WhatsAppPaymentLinkDialog } from '../sending/WhatsAppPaymentLinkDialog'
import { WhatsAppTemplateSendDialog } from '../sending/WhatsAppTemplateSendDialog'
import { Composer } from './Composer'
import { hasMore, loadOlderMessages, refreshThread, reloadConversations, threadQuery } from './conversationCache'
import { useMarkRead } from './useMarkRead'
import { useMessageWindow } from './useMessageWindow'
import { useRestSafetyNet } from './useRestSafetyNet'

interface ConversationPaneProps {
  /**
   * The row from the list. It is there before the messages are, so the header can be shown and
   * used at once.
   */
  conversation: WhatsAppConversation
  isConnected: boolean
  /**
   * Should stay the same function between renders: a new one renders the pane again and is called
   * again by the effect.
   */
  onDialogChange: (isOpen: boolean) => void
}

/** The open conversation. Its caller gives it the conversation's id as `key`: no dialog stays open for another one. */
export const ConversationPane = memo(({ conversation, isConnected, onDialogChange }: ConversationPaneProps) => {
  const { id } = conversation
  const client = useQueryClient()
  // One state for both dialogs, so that they can't be open together.
  const [dialog, setDialog] = useState<'template' | 'paymentLink' | null>(null)
  // Also runs on mount, so the caller hears `false` first and again after a dialog is closed.
  useEffect(() => onDialogChange(dialog !== null), [dialog, onDialogChange])
  // `data` stays undefined until the first page is there. After a failed refetch it keeps the old
  // messages, so `isLoaded` below stays true: the user still sees them.
  const thread = useQuery(threadQuery(id))
  const { isOpen, timeLeft } = useMessageWindow(conversation, thread.data)
  useMarkRead(conversation, thread.data, thread.dataUpdatedAt)
  // refreshThread does nothing before the thread is cached and swallows its errors, so this
  // callback needs no checks of its own.
  useRestSafetyNet(() => refreshThread(client, id))
  const closeDialog = () => setDialog(null)
  // A request for the template dialog leaves an open dialog in place. The server's refusal of a
  // message may come late, when the user is already busy with a payment link, whose input would
  // otherwise be lost.
  return (
    <section aria-label="Sohbet" className="flex min-h-0 min-w-0 flex-col">
      <PaneHeader
        conversation={conversation}
        isLoaded={thread.data !== undefined}
        timeLeft={timeLeft}
        onSendLink={() => setDialog('paymentLink')}
      />
      <div className="flex min-h-0 flex-1 flex-col">
        <QueryView
          className="flex min-h-0 flex-1 flex-col"
          query={thread}
          loading={<LoadingState message="Yükleniyor..." />}
          errorText={whatsAppErrorText(thread.error, 'Mesajlar yüklenemedi')}
        >
          {data => (
            <MessageLog
              messages={data.rows}
              empty="Bu sohbette henüz mesaj yok"
              above={hasMore(data) && <OlderMessages conversationId={id} />}
            >
              {message => <WhatsAppMessageBubble message={message} />}
            </MessageLog>
          )}
        </QueryView>
      </div>
      <Composer
        conversationId={id}
        isLoaded={thread.data !== undefined}
        isConnected={isConnected}
        isWindowOpen={isOpen}
        onChooseTemplate={() => setDialog(open => open ?? 'template')}
      />
      {dialog === 'template' && <WhatsAppTemplateSendDialog conversationId={id} onClose={closeDialog} />}
      {dialog === 'paymentLink' && <WhatsAppPaymentLinkDialog conversation={conversation} onClose={closeDialog} />}
    </section>
  )
})

interface PaneHeaderProps {
  conversation: WhatsAppConversation
  /** Whether the user can see the messages. */
  isLoaded: boolean
  /**
   * Undefined hides the badge.
   */
  timeLeft: string | undefined
  onSendLink: () => void
}

function PaneHeader({ conversation, isLoaded, timeLeft, onSendLink }: PaneHeaderProps) {
  const { id, customerName, customerPhone, customerId, isArchived } = conversation
  const client = useQueryClient()
  const hasPaymentLinks = useModuleEnabled('paymentlinks')
  // Refers to the customer's last message, not to the last one of all: an answer from a colleague
  // doesn't hold back archiving, a new question does. Before the messages are loaded there is
  // nothing to refer to, and the write goes out without it.
  const archive = useWrite({
    // Sends the wanted state instead of a switch, so that a repeated request can't undo the first.
    send: (archived: boolean) => whatsAppApi.setArchived(id, archived),
    seen: isLoaded
      ? factsIn(
          threadQuery(id),
          ({ rows }) => rows.findLast(({ direction }) => direction === WhatsAppMessageDirection.Inbound)?.id,
        )
      : undefined,
    changes: [],
    done: (_, archived) => (archived ? 'Sohbet arşivlendi' : 'Sohbet arşivden çıkarıldı'),
    failed: 'Arşiv durumu güncellenemedi',
    errorText: whatsAppErrorText,
    // Reloads the lists of all filters: the chat may have to leave one list while it only gets a
    // badge in another. As `changes` is empty, the reload is started here.
    onDone: () => reloadConversations(client),
  })
  // Stands in for the name of a customer without one, in the heading as well as in its usual
  // place.
  const phone = formatPhoneDisplay(customerPhone)
  return (
    <header className="flex flex-wrap items-center gap-2 border-line border-b px-4 py-2">
      <div className="min-w-0 flex-1 basis-56">
        <div className="flex items-center gap-2">
          <h2 className="truncate font-semibold" title={customerName || phone}>
            {customerName || phone}
          </h2>
          {timeLeft && <ToneBadge tone="green">{timeLeft} kaldı</ToneBadge>}
        </div>
        <p className="text-muted text-sm">
          {phone}
          {customerId && ' • Kayıtlı müşteri'}
        </p>
      </div>
      {hasPaymentLinks && (
        <Button size="sm" look="secondary" icon={Link} title="Bu müşteriye ödeme linki gönder" onClick={onSendLink}>
          Ödeme Linki
        </Button>
      )}
      <IconButton
        icon={isArchived ? ArchiveRestore : Archive}
        label={isArchived ? 'Arşivden çıkar' : 'Arşivle'}
        disabled={archive.isPending}
        onClick={() => archive.run(!isArchived)}
      />
    </header>
  )
}

function OlderMessages({ conversationId }: { conversationId: string }) {
  const client = useQueryClient()
  const older = useSingleFlight()
  // 50 cached messages ask for page 2, 100 for page 3. With 53, after three new ones, it is page 2
  // again, and merging drops the repeated ones. A failure is shown and leaves the thread as it
  // was.
  const load = () =>
    older.run(() =>
      loadOlderMessages(client, conversationId).catch(error =>
        showApiErrorToast(error, 'Mesajlar yüklenemedi', { errorText: whatsAppErrorText }),
      ),
    )
  return (
    <Button look="quiet" size="sm" className="w-full" busy={older.busy && 'Yükleniyor...'} onClick={load}>
      Daha eski mesajları yükle
    </Button>
  )
}
