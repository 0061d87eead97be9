import { Hourglass, Inbox, ListChecks } from 'lucide-react'
import { useState } from 'react'
import { type SalonRegistration, salonRegistrationsApi } from '@/services/api/tenants'
import { TenantStatus } from '@/services/enums/users'
import { EmptyState } from '@/ui/EmptyState'
import { KpiTile } from '@/ui/KpiTile'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { RefreshButton } from '@/ui/RefreshButton'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { type OpenRegistration, RegistrationDialogs } from './RegistrationDialogs'
import { RegistrationTable } from './RegistrationTable'

/** Businesses that applied from the mobile app. */
export default function PendingSalonsPage() {
  const [open, setOpen] = useState<OpenRegistration | null>(null)
  const list = usePagedList<SalonRegistration>({
    queryKey: ['salon-registrations'],
    shows: ['businesses'],
    load: ({ pageNumber: page, pageSize, search }) =>
      salonRegistrationsApi.getAll({ page, pageSize, search, status: TenantStatus.PendingApproval }),
    initialFilters: {},
    searchDelayMs: 0,
    staleTime: 0,
  })
  const { data } = list.query
  return (
    <>
      <PageHeader
        title="Onay Bekleyen İşletmeler"
        subtitle="Mobil uygulama uzerinden yapilan işletme basvurularini yonetin"
      >
        <RefreshButton query={list.query} />
      </PageHeader>
      <div className="mb-4 grid grid-cols-2 gap-3 cw-lg:max-w-120">
        <KpiTile label="Onay Bekleyen" value={data?.totalCount ?? '-'} tone="warning" icon={Hourglass} />
        <KpiTile label="Bu Sayfa" value={data?.items.length ?? '-'} icon={ListChecks} />
      </div>
      <TextInput
        type="search"
        aria-label="Başvuru ara"
        className="mb-4 max-w-120"
        placeholder="İşletme adi, email veya sehir ara..."
        value={list.search}
        onChange={event => list.setSearch(event.target.value)}
      />
      <QueryView
        query={list.query}
        errorTitle="Basvurular yuklenemedi"
        errorText="Bekleyen basvurular yuklenirken bir hata olustu."
        empty={
          <EmptyState
            icon={Inbox}
            title="Bekleyen basvuru yok"
            description="Su an onay bekleyen işletme basvurusu bulunmamaktadir."
          />
        }
      >
        {({ items, totalCount }) => (
          <>
            <p className="mb-2 text-muted text-sm">{totalCount} bekleyen basvuru bulundu</p>
            <RegistrationTable registrations={items} onOpen={(what, registration) => setOpen({ what, registration })} />
          </>
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {open && (
        <RegistrationDialogs {...open} onNext={what => setOpen({ ...open, what })} onClose={() => setOpen(null)} />
      )}
    </>
  )
}
