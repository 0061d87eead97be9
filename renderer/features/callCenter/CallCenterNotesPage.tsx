import { StickyNote } from 'lucide-react'
import { useState } from 'react'
import { callCenterAdminApi, type TenantNote } from '@/services/api/callCenter'
import { CALL_NOTE_TYPE_LABELS, CallNoteType } from '@/services/enums/calls'
import { toSelectOptions } from '@/services/enums/options'
import { EmptyState } from '@/ui/EmptyState'
import { PageHeader } from '@/ui/PageHeader'
import { CompactPager } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { AgentSelect } from './filters/AgentSelect'
import { rangeParams } from './filters/dayRange'
import { type ChosenTenant, TenantSelect } from './filters/TenantSelect'
import { NoteDialog } from './notes/NoteDialog'
import { NoteEntry } from './notes/NoteEntry'
import { ResolveNoteDialog } from './notes/ResolveNoteDialog'
import { TenantLink } from './TenantLink'

const TYPES = toSelectOptions(CALL_NOTE_TYPE_LABELS)
const STATES = [
  { value: 'false', label: 'Açık' },
  { value: 'true', label: 'Çözülmüş' },
  { value: '', label: 'Hepsi' },
]

const OPEN_COMPLAINTS = {
  type: String(CallNoteType.Complaint),
  isResolved: 'false',
  agentUserId: '',
  tenant: null as ChosenTenant | null,
  startDate: '',
  endDate: '',
}

const useNoteList = () =>
  usePagedList<TenantNote, typeof OPEN_COMPLAINTS>({
    queryKey: ['call-center', 'admin', 'notes'],
    shows: ['businesses'],
    load: ({ type, isResolved, agentUserId, tenant, startDate, endDate, search, pageNumber: page, pageSize }) =>
      callCenterAdminApi.getNotes({
        type: type || undefined,
        isResolved: isResolved || undefined,
        agentUserId: agentUserId || undefined,
        tenantId: tenant?.id,
        ...rangeParams({ startDate, endDate }),
        search,
        page,
        pageSize,
      }),
    initialFilters: OPEN_COMPLAINTS,
    initialPageSize: 50,
    staleTime: 0,
  })

/** The agents' notes about all businesses, at first only the open complaints. */
export default function CallCenterNotesPage() {
  const list = useNoteList()
  const { query, pager } = list
  const [edited, setEdited] = useState<TenantNote>()
  const [resolved, setResolved] = useState<TenantNote>()
  return (
    <>
      <PageHeader title="Şikayet & Talepler" />
      <Filters list={list} />
      <QueryView
        query={query}
        errorTitle="Kayıtlar yüklenemedi"
        empty={
          <EmptyState icon={StickyNote} title="Kayıt yok" description="Filtrelere uyan şikayet/talep bulunamadı." />
        }
      >
        {({ items }) => (
          <ul className="space-y-3">
            {items.map(note => (
              <NoteEntry
                key={note.id}
                note={{ ...note, canEdit: true }}
                tenant={<TenantLink tenantId={note.tenantId} tenantName={note.tenantName} />}
                isSystemAdmin
                resolveLabel="Çözüldü işaretle"
                deleteQuestion="Bu not silinecek. Emin misiniz?"
                onEdit={() => setEdited(note)}
                onResolve={() => setResolved(note)}
              />
            ))}
          </ul>
        )}
      </QueryView>
      <CompactPager {...pager} hasNextPage={query.data?.hasNextPage ?? false} disabled={query.isPlaceholderData} />
      {edited && (
        <NoteDialog tenantId={edited.tenantId} note={edited} isSystemAdmin onClose={() => setEdited(undefined)} />
      )}
      {resolved && <ResolveNoteDialog note={resolved} onClose={() => setResolved(undefined)} />}
    </>
  )
}

const Filters = ({ list }: { list: ReturnType<typeof useNoteList> }) => {
  const { filters, setFilters, search, setSearch } = list
  return (
    <div className="mb-4 grid items-center gap-3 cw-sm:grid-cols-2 cw-lg:grid-cols-3 cw-2xl:grid-cols-[repeat(6,auto)] *:min-w-0">
      <SelectInput
        aria-label="Tür"
        placeholder="Tüm türler"
        options={TYPES}
        value={filters.type}
        onChange={event => setFilters({ type: event.target.value })}
      />
      <SelectInput
        aria-label="Çözüm"
        options={STATES}
        value={filters.isResolved}
        onChange={event => setFilters({ isResolved: event.target.value })}
      />
      <AgentSelect value={filters.agentUserId} onValueChange={agentUserId => setFilters({ agentUserId })} />
      <TenantSelect value={filters.tenant} onValueChange={tenant => setFilters({ tenant })} />
      <PeriodFilter list={list} between="–" />
      <TextInput
        type="search"
        aria-label="Konu veya metinde ara"
        placeholder="Konu veya metinde ara…"
        value={search}
        onChange={event => setSearch(event.target.value)}
      />
    </div>
  )
}
