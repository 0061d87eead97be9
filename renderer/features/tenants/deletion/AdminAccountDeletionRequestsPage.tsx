/*
 * Lists the requests to delete an account, with search, filters, paging and a count of the pending
 * ones. The page owns the state that its parts share: the table and the recording dialog both
 * report through `notice`, and the table hands a request to the suspension dialog through
 * `toSuspend`. That dialog reports a failure when it closes, and the text then shows as a banner
 * above the list.
 */
import { MailPlus, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import {
  type AccountDeletionRequest,
  accountDeletionRequestsApi,
  type DeletionRequestPage,
} from '@/services/api/accountDeletionRequests'
import { DELETION_REQUEST_SOURCE_LABELS, DELETION_REQUEST_STATUS_LABELS } from '@/services/enums/deletionRequests'
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { FilterSelect } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { Spinner } from '@/ui/Spinner'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { NoticeBanner, type Outcome } from './NoticeBanner'
import { RecordEmailDeletionRequestDialog } from './RecordEmailDeletionRequestDialog'
import { RequestTable } from './RequestTable'
import { SuspendAccountDialog } from './SuspendAccountDialog'

/**
 * Gives both the starting values and, through `typeof`, the type of the filters. '' stands for no
 * choice.
 */
const NO_FILTERS = { status: '', source: '' }

/**
 * Kept as a hook of its own so that `Filters` can take the type of its `list` from the return
 * type.
 */
const useRequestList = () =>
  usePagedList<AccountDeletionRequest, typeof NO_FILTERS, DeletionRequestPage>({
    queryKey: ['accountDeletionRequests'],
    shows: ['businesses'],
    // An unset filter is '', which becomes undefined here, so an empty string isn't passed on as a
    // status or a source. With status '' and source 'email', the call gets undefined and 'email'.
    load: ({ pageNumber: page, pageSize, status, source, search }) =>
      accountDeletionRequestsApi.getRequests({
        status: status || undefined,
        source: source || undefined,
        search,
        page,
        pageSize,
      }),
    initialFilters: NO_FILTERS,
    staleTime: 0,
  })

/** People who want their account deleted. The law gives 30 days from the request. */
export default function AdminAccountDeletionRequestsPage() {
  const list = useRequestList()
  // One place for the latest outcome: a new one replaces the one before, whether it came from the
  // table or from the recording dialog.
  const [notice, setNotice] = useState<Outcome | null>(null)
  // Separate from `notice`, so a failed suspension and another outcome can show at the same time.
  const [suspensionError, setSuspensionError] = useState<string | null>(null)
  const [isRecording, setRecording] = useState(false)
  // Holds the request as it was when its button was clicked. A reload of the list doesn't swap the
  // object that the open dialog shows.
  const [toSuspend, setToSuspend] = useState<AccountDeletionRequest | null>(null)
  // The count comes with the loaded answer, beside its `items`. It is 0 until there is one, which
  // keeps the badge away during the first load.
  const pendingCount = list.query.data?.pendingCount ?? 0
  return (
    <>
      <PageHeader title="Hesap Silme Talepleri" subtitle="Uygulama içinden, web formundan ve e-postayla gelen talepler">
        {pendingCount > 0 && (
          <ToneBadge tone="amber">
            <TriangleAlert size={14} aria-hidden />
            {pendingCount} bekleyen talep
          </ToneBadge>
        )}
        <Button icon={MailPlus} onClick={() => setRecording(true)}>
          E-postayla Gelen Talebi Kaydet
        </Button>
      </PageHeader>
      {/* Stays in sight while the page scrolls, in front of the table's head. */}
      <div className="sticky top-0 z-20">
        {notice && <NoticeBanner {...notice} onClose={() => setNotice(null)} />}
        {suspensionError && !toSuspend && (
          <NoticeBanner tone="error" text={suspensionError} onClose={() => setSuspensionError(null)} />
        )}
      </div>
      <Filters list={list} />
      <QueryView query={list.query} errorText="Silme talepleri yüklenemedi." empty="Hesap silme talebi bulunamadı">
        {({ items }) => <RequestTable requests={items} onNotice={setNotice} onSuspend={setToSuspend} />}
      </QueryView>
      <Pagination {...list.pager} />
      {isRecording && <RecordEmailDeletionRequestDialog onRecorded={setNotice} onClose={() => setRecording(false)} />}
      {toSuspend && (
        <SuspendAccountDialog
          request={toSuspend}
          onClose={failure => {
            // A close without a failure text clears the error of an earlier try. The banner waits
            // until `toSuspend` is null, so the error isn't shown behind an open dialog.
            setSuspensionError(failure ?? null)
            setToSuspend(null)
          }}
        />
      )}
    </>
  )
}

/**
 * Built once for the module, not on each render.
 */
const STATUS_OPTIONS = toSelectOptions(DELETION_REQUEST_STATUS_LABELS)
const SOURCE_OPTIONS = toSelectOptions(DELETION_REQUEST_SOURCE_LABELS)

/**
 * Gets the whole list object, since the search text, the filters and the loading state all live
 * there. The spinner follows `isPlaceholderData`: earlier rows are still in view while the answer
 * to the new search or filter is on its way.
 */
const Filters = ({ list }: { list: ReturnType<typeof useRequestList> }) => (
  <div className="mb-4 grid gap-3 cw-sm:grid-cols-[minmax(0,30rem)_11rem_11rem]">
    <FormField label="Ara">
      <div className="relative">
        <TextInput
          type="search"
          aria-label="Ara"
          placeholder="E-posta veya silme nedeni"
          value={list.search}
          onChange={event => list.setSearch(event.target.value)}
        />
        {list.query.isPlaceholderData && (
          <span role="status" aria-label="Sonuçlar yükleniyor" className="absolute inset-y-0 right-9 flex items-center">
            <Spinner size="sm" />
          </span>
        )}
      </div>
    </FormField>
    <FilterSelect
      label="Durum"
      options={STATUS_OPTIONS}
      value={list.filters.status}
      onChange={status => list.setFilters({ status })}
    />
    <FilterSelect
      label="Kaynak"
      options={SOURCE_OPTIONS}
      value={list.filters.source}
      onChange={source => list.setFilters({ source })}
    />
  </div>
)
