import { Handshake, Plus } from 'lucide-react'
import { useState } from 'react'
import { type Reseller, resellersApi } from '@/services/api/resellers'
import { toSelectOptions } from '@/services/enums/options'
import { RESELLER_STATUS_LABELS } from '@/services/enums/users'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { PageHeader } from '@/ui/PageHeader'
import { NearPages, RangePager } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { RefreshButton } from '@/ui/RefreshButton'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { CreateResellerDialog } from './list/CreateResellerDialog'
import { ResellerTable } from './list/ResellerTable'

const STATUS_OPTIONS = toSelectOptions(RESELLER_STATUS_LABELS)
const NO_FILTERS = { status: '' }

const useResellerList = () =>
  usePagedList<Reseller, typeof NO_FILTERS>({
    keptAs: 'resellers',
    queryKey: ['resellers'],
    shows: ['businesses'],
    load: ({ search, status, pageNumber: page, pageSize }) =>
      resellersApi.getAll({ page, pageSize, search, status: status ? Number(status) : undefined }),
    initialFilters: NO_FILTERS,
    searchDelayMs: 400,
    staleTime: 0,
  })

export default function AdminResellersPage() {
  const [isCreating, setCreating] = useState(false)
  const list = useResellerList()
  const { query, filters, searchedFor, pager } = list
  const create = () => setCreating(true)
  return (
    <>
      <PageHeader title="Bayiler" subtitle="Bayi (Reseller) hesaplarını yönetin">
        <Button icon={Plus} onClick={create}>
          Yeni Bayi
        </Button>
      </PageHeader>
      <div className="mb-4 flex flex-wrap gap-3">
        <TextInput
          type="search"
          aria-label="Bayi ara"
          className="max-w-120 flex-1 basis-48"
          placeholder="Bayi adı, slug, marka, email veya telefon ara..."
          value={list.search}
          onChange={event => list.setSearch(event.target.value)}
        />
        <SelectInput
          aria-label="Durum"
          className="w-38!"
          placeholder="Tüm Durumlar"
          options={STATUS_OPTIONS}
          value={filters.status}
          onChange={event => list.setFilters({ status: event.target.value })}
        />
        <RefreshButton query={query} />
      </div>
      <QueryView query={query} errorTitle="Bayiler yüklenemedi" errorText="Bayi listesi yüklenirken bir hata oluştu.">
        {({ items, totalCount }) => (
          <>
            <p className="mb-2 text-muted text-sm">{totalCount} sonuç bulundu</p>
            {items.length > 0 ? (
              <ResellerTable resellers={items} />
            ) : (
              <NoResellers isFiltered={Boolean(searchedFor || filters.status)} onClear={list.clear} onCreate={create} />
            )}
            <RangePager {...pager} text={range => `${totalCount} sonuçtan ${range} arası gösteriliyor`}>
              <NearPages {...pager} />
            </RangePager>
          </>
        )}
      </QueryView>
      {isCreating && <CreateResellerDialog onClose={() => setCreating(false)} />}
    </>
  )
}

interface NoResellersProps {
  isFiltered: boolean
  onClear: () => void
  onCreate: () => void
}

const NoResellers = ({ isFiltered, onClear, onCreate }: NoResellersProps) => (
  <EmptyState
    icon={Handshake}
    title="Bayi bulunamadı"
    description={isFiltered ? 'Arama kriterlerinize uygun bayi bulunamadı.' : 'Henüz bayi eklenmemiş.'}
    action={
      isFiltered ? { label: 'Filtreleri Temizle', onClick: onClear } : { label: 'Yeni Bayi Ekle', onClick: onCreate }
    }
  />
)
