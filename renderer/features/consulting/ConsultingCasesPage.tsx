/*
 * Shows consulting cases either as a paged table or as a board, with one filter state behind both.
 * The paged list owns the filters; the table reads its loaded rows, while the board gets only
 * `list.filters`. The list query is enabled only in the list view. A link with `?overdue=1`
 * switches to the list and narrows it to overdue cases.
 */
import { Columns3, List, Plus } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { useNavigate, useSearchParams } from 'react-router'
import { type CaseSummary, consultingCasesApi } from '@/services/api/consulting'
import { Button } from '@/ui/Button'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { usePagedList } from '@/ui/usePagedList'
import { CaseBoard } from './cases/CaseBoard'
import { CaseFilters, type CaseView, NO_CASE_FILTERS } from './cases/CaseFilters'
import { CaseTable } from './cases/CaseTable'
import { NewCaseModal } from './cases/NewCaseModal'
import { toRequest } from './filters'

const VIEWS = [
  { key: 'list', label: 'Liste', icon: List, title: 'Liste görünümü' },
  { key: 'board', label: 'Kanban', icon: Columns3, title: 'Kanban görünümü' },
] as const

export default function ConsultingCasesPage() {
  const navigate = useNavigate()
  const [view, setView] = useState<CaseView>('list')
  const [isCreating, setCreating] = useState(false)
  const list = usePagedList<CaseSummary, typeof NO_CASE_FILTERS>({
    keptAs: 'cases',
    queryKey: ['consulting-cases'],
    shows: ['cases'],
    load: request => consultingCasesApi.getAll(toRequest(request)),
    initialFilters: NO_CASE_FILTERS,
    enabled: view === 'list',
  })
  useOverdueLink(() => {
    setView('list')
    // Must run before `setFilters`, which merges a partial change: clearing afterwards would wipe
    // `overdueOnly` again.
    list.clear()
    list.setFilters({ overdueOnly: true })
  })
  return (
    <>
      <PageHeader title="Danışmanlık Dosyaları" subtitle="Dosya takibi, aşama hattı ve kanban panosu">
        <TabBar ariaLabel="Görünüm" tabs={VIEWS} activeTab={view} onSelect={setView} />
        <Button icon={Plus} onClick={() => setCreating(true)}>
          Yeni Dosya
        </Button>
      </PageHeader>
      <CaseFilters list={list} view={view} />
      {view === 'list' ? (
        <>
          <QueryView query={list.query} errorText="Dosyalar yüklenemedi" empty="Dosya bulunamadı">
            {({ items }) => <CaseTable rows={items} />}
          </QueryView>
          <Pagination {...list.pager} />
        </>
      ) : (
        <CaseBoard filters={list.filters} />
      )}
      {isCreating && (
        <NewCaseModal onClose={() => setCreating(false)} onCreated={id => id && navigate(`/consulting/cases/${id}`)} />
      )}
    </>
  )
}

/** Calls `open` each time the user follows a link with `?overdue=1`, and takes the parameter out of the address. */
function useOverdueLink(open: () => void) {
  const [params, setParams] = useSearchParams()
  const isAsked = params.get('overdue') === '1'
  // An effect event sees the `open` of the latest render without being a dependency, so the effect
  // reruns only when `isAsked` changes. Emptying the parameters turns `isAsked` false, which lets
  // the next such link fire again. `replace` overwrites the history entry, so Back does not land
  // on `?overdue=1` and reapply the filter.
  const answer = useEffectEvent(() => {
    open()
    setParams({}, { replace: true })
  })
  useEffect(() => {
    if (isAsked) answer()
  }, [isAsked])
}
