/*
 * Shows the conversation list beside the selected conversation and keeps both up to date. The
 * search text and the archive checkbox form one filter, which the list query, the live messages
 * and the top refresh all share. Selecting a row stores only its id, and the row itself is looked
 * up in the current list on each render. The pane is keyed by the conversation's id, so switching
 * conversations mounts a new pane and no local state carries over. The account query only decides
 * whether sending is offered as connected and whether the header shows the hint to connect.
 */
import { keepPreviousData, useQuery, useQueryClient } from '@tanstack/react-query'
import { Cable, MessageCircle, RefreshCw } from 'lucide-react'
import { useEffect, useState } from 'react'
import { whatsAppAccountQuery } from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { useIsOwner } from '@/services/session'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { Button, IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { PAYMENT_MESSAGING_SETTINGS_PATHS } from '@/utils/paths'
import { ConversationList } from './inbox/ConversationList'
import { ConversationPane } from './inbox/ConversationPane'
import { conversationsQuery, refreshTop } from './inbox/conversationCache'
import { useLiveMessages } from './inbox/useLiveMessages'
import { useRestSafetyNet } from './inbox/useRestSafetyNet'

/** The business's conversations with its customers over WhatsApp. */
export default function WhatsAppInboxPage() {
  const client = useQueryClient()
  const [search, setSearch] = useState('')
  const [includeArchived, setIncludeArchived] = useState(false)
  // Holding the id rather than the row lets a refreshed list supply the newer version of the
  // conversation.
  const [selectedId, setSelectedId] = useState<string>()
  // Only the search text is debounced, while the checkbox acts at once. The object is new on each
  // render, so effects must depend on its fields and not on the object.
  const filter = { search: useDebouncedValue(search), includeArchived }
  // A changed filter means another query. The rows of the previous one stay in data until the new
  // ones arrive, so the list doesn't blink to empty between searches.
  const conversations = useQuery({ ...conversationsQuery(filter), placeholderData: keepPreviousData })
  const account = useQuery(whatsAppAccountQuery())
  // False while the account is still loading too, which is why the header also checks isLoading
  // before it shows the hint.
  const isConnected = account.data?.isConnected === true
  // A conversation that is archived or filtered out stays selected. It is shown again when its row comes back.
  const listed = conversations.data?.rows.find(({ id }) => id === selectedId)
  // While a dialog about it is open, it stays on the screen too: a colleague may archive it.
  const [hasDialog, setHasDialog] = useState(false)
  // The conversation on the screen, which can outlive its row in the list for as long as a dialog
  // is open.
  const [selected, setSelected] = useState(listed)
  // Setting state during render makes React render again before it shows anything, and the
  // condition is false by then, so this doesn't loop. A newer row replaces the old one even under
  // a dialog. If the row is gone, the last known one stays while hasDialog is true, and the render
  // after the dialog closes clears it.
  if (selected !== listed && (listed || !hasDialog)) setSelected(listed)
  // Gets the id of the conversation shown, not selectedId, which may name one that is currently
  // filtered out.
  useLiveMessages(filter, selected?.id)
  useRestSafetyNet(() => refreshTop(client, filter))
  // The cached list of another filter may lack conversations that came since.
  useEffect(() => {
    // Runs on mount and whenever the debounced search or the checkbox changes. Building the filter
    // from its fields keeps the dependencies primitive; depending on the filter object would
    // refresh after every render.
    refreshTop(client, { search: filter.search, includeArchived })
  }, [client, filter.search, includeArchived])

  return (
    <div className="flex h-full min-h-120 flex-col">
      <PageHeader
        title="WhatsApp Gelen Kutusu"
        subtitle="Müşteri mesajlarını panelden yanıtlayın, ödeme linki gönderin"
      >
        {!isConnected && !account.isLoading && <NotConnected />}
      </PageHeader>
      <div className="grid min-h-0 flex-1 grid-cols-[minmax(15rem,2fr)_minmax(0,4fr)] overflow-hidden rounded-lg border border-line bg-surface">
        <div className="flex min-h-0 flex-col border-line border-r">
          <div className="space-y-2 border-line border-b p-3">
            <TextInput
              type="search"
              aria-label="Sohbet ara"
              placeholder="Telefon veya isim ara..."
              value={search}
              onChange={event => setSearch(event.target.value)}
            />
            <div className="flex items-center justify-between">
              <Checkbox checked={includeArchived} onChange={event => setIncludeArchived(event.target.checked)}>
                Arşivi göster
              </Checkbox>
              <IconButton
                icon={RefreshCw}
                label="Yenile"
                disabled={conversations.isFetching}
                onClick={() => conversations.refetch()}
              />
            </div>
          </div>
          <QueryView
            className="flex min-h-0 flex-1 flex-col"
            query={conversations}
            loading={<LoadingState message="Yükleniyor..." />}
            errorText={whatsAppErrorText(conversations.error, 'Sohbetler yüklenemedi')}
          >
            {list =>
              list.rows.length === 0 ? (
                <EmptyState icon={MessageCircle} title="Henüz sohbet yok" />
              ) : (
                <ConversationList list={list} filter={filter} selectedId={selectedId} onSelect={setSelectedId} />
              )
            }
          </QueryView>
        </div>
        {selected ? (
          <ConversationPane
            key={selected.id}
            conversation={selected}
            isConnected={isConnected}
            onDialogChange={setHasDialog}
          />
        ) : (
          <p className="m-auto p-6 text-center text-faint">Görüntülemek için soldan bir sohbet seçin</p>
        )}
      </div>
    </div>
  )
}

/**
 * The connection page lets only the owner connect a number, so others get an explanation instead
 * of a button that leads there.
 */
function NotConnected() {
  const isOwner = useIsOwner()
  const navigate = useWorkspaceNavigate()
  if (!isOwner)
    return <p className="max-w-64 text-muted">WhatsApp hesabı bağlı değil — bağlantıyı işletme sahibi yapabilir.</p>
  return (
    <Button icon={Cable} onClick={() => navigate(PAYMENT_MESSAGING_SETTINGS_PATHS.whatsappConnection)}>
      WhatsApp Hesabı Bağla
    </Button>
  )
}
