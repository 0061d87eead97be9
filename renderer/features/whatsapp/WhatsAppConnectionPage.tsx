/*
 * Shows whether the business's WhatsApp number is connected and offers the ways to connect it. The
 * account query decides the view: a connected account gets its card, and anything else gets the
 * connect box alone. The card can ask for the connect box as well, to run the connection again for
 * a number that is already connected. Both ways of connecting report back through the same
 * callback, which closes that extra box.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { whatsAppAccountQuery } from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { useIsOwner } from '@/services/session'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { WhatsAppAccountCard } from './connection/WhatsAppAccountCard'
import { WhatsAppEmbeddedSignup } from './connection/WhatsAppEmbeddedSignup'
import { WhatsAppManualConnectForm } from './connection/WhatsAppManualConnectForm'
import { reloadConversations } from './inbox/conversationCache'

/** Connects the business's own WhatsApp number. */
export default function WhatsAppConnectionPage() {
  const client = useQueryClient()
  const isOwner = useIsOwner()
  const account = useQuery(whatsAppAccountQuery())
  // True from the card's resubscribe request until a connection succeeds. Meanwhile the card gets
  // no onResubscribe, which disables its button.
  const [isResubscribing, setResubscribing] = useState(false)
  // One element serves both branches below. On a first connection the callback sets false over
  // false, which changes nothing.
  const connectBox = <ConnectBox isOwner={isOwner} onConnected={() => setResubscribing(false)} />
  return (
    <>
      <PageHeader
        title="WhatsApp Bağlantısı"
        subtitle="WhatsApp Business numaranızı bağlayarak müşteri mesajlarını panelden yönetin"
      />
      <QueryView
        className="max-w-240 space-y-4"
        query={account}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText={whatsAppErrorText(account.error, 'WhatsApp hesabı bilgisi alınamadı')}
      >
        {data =>
          data.isConnected === true ? (
            <>
              <WhatsAppAccountCard
                account={data}
                isOwner={isOwner}
                onRefresh={() => account.refetch()}
                onResubscribe={isResubscribing ? undefined : () => setResubscribing(true)}
                onDisconnected={() => reloadConversations(client)}
              />
              {isResubscribing && isOwner && (
                <>
                  <p className="text-muted">
                    Aboneliği yenilemek için bağlantı akışını yeniden çalıştırın — hesabınız değişmez, yalnızca Meta
                    bildirim aboneliği tekrar kurulur.
                  </p>
                  {connectBox}
                </>
              )}
            </>
          ) : (
            connectBox
          )
        }
      </QueryView>
    </>
  )
}

/**
 * The const assertion keeps the keys literal, so the tab state can only be 'quick' or 'own'. Each
 * Way is rendered with onConnected alone, so a new entry's component must need no other prop.
 */
const TABS = [
  { key: 'quick', label: 'Hızlı Bağlantı (Meta)', Way: WhatsAppEmbeddedSignup },
  { key: 'own', label: 'Kendi Uygulamamla Bağlan', Way: WhatsAppManualConnectForm },
] as const

/**
 * Someone who isn't the owner still sees the tab names, but a text replaces the panels, so neither
 * connect form is mounted for them.
 */
function ConnectBox({ isOwner, onConnected }: { isOwner: boolean; onConnected: () => void }) {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('quick')
  return (
    <section aria-label="Hesap bağla" className="space-y-4 rounded-lg border border-line bg-surface p-4">
      <TabBar ariaLabel="Bağlantı yolu" tabs={TABS} activeTab={tab} onSelect={setTab} />
      {isOwner ? (
        <TabPanels tabs={TABS} activeTab={tab} className="space-y-4">
          {({ Way }) => <Way onConnected={onConnected} />}
        </TabPanels>
      ) : (
        <p className="text-muted">
          WhatsApp hesabı bağlama işlemini yalnızca işletme sahibi yapabilir. Lütfen işletme sahibinizle iletişime
          geçin.
        </p>
      )}
    </section>
  )
}
