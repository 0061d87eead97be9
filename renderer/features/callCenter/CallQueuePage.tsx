import { useQueryClient } from '@tanstack/react-query'
import { Inbox, ListStart, PhoneForwarded } from 'lucide-react'
import { useRef, useState } from 'react'
import { Navigate, useNavigate } from 'react-router'
import { callCenterSummaryQuery } from '@/services/api/callCenter'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { PageHeader } from '@/ui/PageHeader'
import { CompactPager } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { RefreshButton } from '@/ui/RefreshButton'
import { nextQueueTenant } from './call/dialRules'
import { type CallDialer, useCallDialer } from './call/useCallDialer'
import { QueueFigures } from './queue/QueueFigures'
import { QueueFilters } from './queue/QueueFilters'
import { QueueTable } from './queue/QueueTable'
import { useQueueList } from './queue/queueList'
import { useBasePath } from './useBasePath'
import { useViewer } from './useViewer'

/** The businesses to call, in the order in which they are due. */
export default function CallQueuePage() {
  const navigate = useNavigate()
  const queryClient = useQueryClient()
  const { base, cardPath } = useBasePath()
  const viewer = useViewer()
  const dialer = useCallDialer()
  const list = useQueueList()
  const { query, pager } = list
  const [isChoosing, setChoosing] = useState(false)
  const [chosen, setChosen] = useState<string>()
  /** False once the agent has begun a call: another card would close its result dialog. */
  const isNextWanted = useRef(false)
  const dial: CallDialer['dial'] = (...call) => {
    isNextWanted.current = false
    dialer.dial(...call)
  }
  /** Fetches the queue first: a colleague may already be calling its first business. */
  const openNext = async () => {
    isNextWanted.current = true
    setChoosing(true)
    const { data, isSuccess } = await query.refetch()
    setChoosing(false)
    if (isSuccess && isNextWanted.current) setChosen(nextQueueTenant(data.items)?.tenantId)
  }
  const refetch = () => {
    query.refetch()
    queryClient.refetchQueries(callCenterSummaryQuery)
  }
  return (
    <>
      <PageHeader
        title="Arama Kuyruğu"
        subtitle={
          viewer.hasExchange
            ? 'Aramalar santral (dahili) üzerinden başlatılır.'
            : 'Aramalar telefon uygulamasıyla yapılır.'
        }
      >
        <RefreshButton query={{ isFetching: query.isFetching, refetch }} />
        <Button look="secondary" icon={PhoneForwarded} onClick={() => navigate(`${base}/callbacks`)}>
          Tekrar Aramalar
        </Button>
        <Button
          icon={ListStart}
          busy={isChoosing && 'Sıradakini ara'}
          disabled={dialer.isDialing || !nextQueueTenant(query.data?.items)}
          onClick={openNext}
        >
          Sıradakini ara
        </Button>
      </PageHeader>
      <QueueFigures />
      <QueueFilters list={list} />
      <QueryView
        query={query}
        errorTitle="Kuyruk yüklenemedi"
        errorText="İşletme listesi yüklenirken bir hata oluştu."
        empty={
          <EmptyState icon={Inbox} title="İşletme bulunamadı" description="Filtre kriterlerinize uygun işletme yok." />
        }
      >
        {({ items }) => <QueueTable tenants={items} cardPath={cardPath} dialer={{ ...dialer, dial }} viewer={viewer} />}
      </QueryView>
      <CompactPager {...pager} hasNextPage={query.data?.hasNextPage ?? false} disabled={query.isPlaceholderData} />
      {dialer.dialogs}
      {/* Not by `navigate`: an agent who has opened another card meanwhile must stay there. */}
      {chosen && <Navigate to={cardPath(chosen)} />}
    </>
  )
}
