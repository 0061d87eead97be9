import { Building2, Plus } from 'lucide-react'
import { useState } from 'react'
import { type TenantListItem, tenantsApi } from '@/services/api/tenants'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { usePagedList } from '@/ui/usePagedList'
import { CreateTenantDialog } from './CreateTenantDialog'
import { TenantCounts } from './TenantCounts'
import { ActiveTenantFilters, TenantFilters } from './TenantFilters'
import { TenantPager } from './TenantPager'
import { TenantTable } from './TenantTable'

const PAGE_SIZE = 20
const NO_FILTERS = { status: '', reseller: '' }

export type TenantList = ReturnType<typeof useTenantList>

const useTenantList = () =>
  usePagedList<TenantListItem, typeof NO_FILTERS>({
    keptAs: 'businesses',
    queryKey: ['tenants'],
    shows: ['businesses'],
    load: ({ search, status, reseller, pageNumber, pageSize }) =>
      tenantsApi.getAll({
        pageNumber,
        pageSize,
        searchTerm: search,
        status: status ? Number(status) : undefined,
        reseller: reseller || undefined,
      }),
    initialFilters: NO_FILTERS,
    initialPageSize: PAGE_SIZE,
    searchDelayMs: 400,
    staleTime: 0,
  })

export default function TenantsPage() {
  const [isCreating, setCreating] = useState(false)
  const list = useTenantList()
  const { query, filters, searchedFor } = list
  const isFiltered = Boolean(searchedFor || filters.status || filters.reseller)
  return (
    <>
      <PageHeader title="İşletmeler" subtitle="Tum işletmeleri yonetin">
        <Button icon={Plus} onClick={() => setCreating(true)}>
          Yeni İşletme
        </Button>
      </PageHeader>
      <TenantCounts total={query.data?.totalCount} />
      <TenantFilters list={list} />
      {isFiltered && <ActiveTenantFilters list={list} />}
      <QueryView
        query={query}
        errorTitle="İşletmeler yuklenemedi"
        errorText="İşletme listesi yuklenirken bir hata olustu."
      >
        {({ items, totalCount }) => (
          <>
            <p className="mb-2 text-muted text-sm">{totalCount} sonuc bulundu</p>
            {items.length > 0 ? (
              <TenantTable tenants={items} />
            ) : (
              <NoTenants isFiltered={isFiltered} onClear={list.clear} onCreate={() => setCreating(true)} />
            )}
            <TenantPager {...list.pager} />
          </>
        )}
      </QueryView>
      {isCreating && <CreateTenantDialog onClose={() => setCreating(false)} />}
    </>
  )
}

interface NoTenantsProps {
  isFiltered: boolean
  onClear: () => void
  onCreate: () => void
}

const NoTenants = ({ isFiltered, onClear, onCreate }: NoTenantsProps) => (
  <EmptyState
    icon={Building2}
    title="İşletme bulunamadi"
    description={isFiltered ? 'Arama kriterlerinize uygun işletme bulunamadi.' : 'Henuz işletme eklenmemis.'}
    action={
      isFiltered ? { label: 'Filtreleri Temizle', onClick: onClear } : { label: 'Yeni İşletme Ekle', onClick: onCreate }
    }
  />
)
