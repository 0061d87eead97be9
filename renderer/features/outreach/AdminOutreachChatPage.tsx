import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { useLocation, useSearchParams } from 'react-router'
import { outreachChatSummaryQuery } from '@/services/api/outreachChat'
import { PageHeader } from '@/ui/PageHeader'
import { TabActiveProvider } from '@/ui/TabActive'
import { TabBar } from '@/ui/TabBar'
import { ToneBadge } from '@/ui/ToneBadge'
import { EditLink, LinkForm } from './chat/LinkForm'
import { LinksTab } from './chat/LinksTab'
import { SessionsTab } from './chat/SessionsTab'

const TABS = [
  { key: 'sessions', label: 'Görüşmeler' },
  { key: 'links', label: 'Görüşme Linkleri' },
] as const

/** Talks with visitors who came through a campaign's link. */
export default function AdminOutreachChatPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('sessions')
  /** The link in the open dialog: its id, or "new". */
  const [link, setLink] = useState<string>()
  const closeLink = () => setLink(undefined)
  const { key: visit } = useLocation()
  const [params, setParams] = useSearchParams()
  const sessionId = params.get('session')
  // A click on an alert must show the sessions tab even if its session is in the address already.
  const [lastVisit, setLastVisit] = useState(visit)
  if (visit !== lastVisit) {
    setLastVisit(visit)
    if (sessionId) setTab('sessions')
  }
  const select = (id: string) =>
    setParams(
      before => {
        before.set('session', id)
        return before
      },
      { replace: true },
    )
  return (
    <div className="flex h-full min-h-120 flex-col">
      <PageHeader
        title="Canlı Görüşmeler"
        subtitle="Toplu gönderim bağlantısından gelen ziyaretçilerle telefon doğrulamalı canlı sohbet."
      >
        <Counts />
      </PageHeader>
      <div className="mb-3">
        <TabBar ariaLabel="Canlı görüşmeler" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      {/* Stays mounted behind the links tab: it keeps its filters, but doesn't fetch. */}
      <TabActiveProvider value={tab === 'sessions'}>
        <SessionsTab isHidden={tab !== 'sessions'} selectedId={sessionId} onSelect={select} />
      </TabActiveProvider>
      {tab === 'links' && <LinksTab onOpen={setLink} />}
      {/* Outside the tab, which a press on an alert closes. */}
      {link === 'new' && <LinkForm onClose={closeLink} />}
      {link && link !== 'new' && <EditLink id={link} onClose={closeLink} />}
    </div>
  )
}

/** Doesn't poll: the badges in the menu already poll these counts. */
function Counts() {
  const { data } = useQuery({ ...outreachChatSummaryQuery, refetchInterval: false })
  if (!data) return null
  return (
    <p className="flex flex-wrap gap-2">
      <ToneBadge tone="green">Aktif: {data.activeCount ?? 0}</ToneBadge>
      <ToneBadge tone="amber">Bekleyen: {data.waitingCount ?? 0}</ToneBadge>
      <ToneBadge tone="red">Okunmamış: {data.unreadSessionCount ?? 0}</ToneBadge>
    </p>
  )
}
