import { CarFront, Plus } from 'lucide-react'
import { type GalleryVehicle, galleryVehiclesApi } from '@/services/api/vehicleGallery'
import { GALLERY_PUBLISH_STATUS_LABELS, VEHICLE_BODY_TYPE_LABELS } from '@/services/enums/gallery'
import { toNumericOptions, toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { FilterChips } from '@/ui/FilterChips'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { GalleryVehicleCard } from './gallery/GalleryVehicleCard'
import { GalleryVehicleFormModal } from './gallery/GalleryVehicleFormModal'
import { useRecordDialogs } from './useRecordDialogs'

interface Filters {
  status: number | undefined
  type: string
}

const STATUS_CHIPS = [{ value: undefined, label: 'Tümü' }, ...toNumericOptions(GALLERY_PUBLISH_STATUS_LABELS)]

export default function VehicleGalleryPage() {
  const { create, actionsOf, dialogs } = useRecordDialogs(GalleryVehicleFormModal, ({ id, brand, model }) => ({
    title: 'Aracı Sil',
    message: `"${brand} ${model}" aracını silmek istediğinize emin misiniz?`,
    send: () => galleryVehiclesApi.delete(id),
    done: 'Araç silindi',
    failed: 'Araç silinirken hata oluştu',
  }))
  const list = usePagedList<GalleryVehicle, Filters>({
    queryKey: ['gallery-vehicles'],
    shows: ['vehicles'],
    load: ({ search, status, type, pageNumber: page, pageSize }) =>
      galleryVehiclesApi.getAll({ search, status, type: type ? Number(type) : undefined, page, pageSize }),
    initialFilters: { status: undefined, type: '' },
  })
  return (
    <>
      <PageHeader title="Araç Galerisi" subtitle="Galeride sergilenen / satışta olan araçlar">
        <Button icon={Plus} onClick={create}>
          Yeni Araç
        </Button>
      </PageHeader>
      <FilterChips
        label="Yayın durumu"
        options={STATUS_CHIPS}
        value={list.filters.status}
        onChange={status => list.setFilters({ status })}
      />
      <div className="my-4 flex flex-wrap gap-3">
        <FormField label="Ara" className="min-w-44 max-w-md flex-1">
          <TextInput
            type="search"
            placeholder="Marka, model, başlık..."
            value={list.search}
            onChange={({ target }) => list.setSearch(target.value)}
          />
        </FormField>
        <FormField label="Araç Tür" className="w-48">
          <SelectInput
            placeholder="Tümü"
            options={toSelectOptions(VEHICLE_BODY_TYPE_LABELS)}
            value={list.filters.type}
            onChange={({ target }) => list.setFilters({ type: target.value })}
          />
        </FormField>
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Araçlar yüklenemedi"
        empty={<EmptyState icon={CarFront} title="Araç bulunamadı" />}
      >
        {({ items }) => (
          <ul className="card-grid">
            {items.map(vehicle => (
              <GalleryVehicleCard key={vehicle.id} vehicle={vehicle} actions={actionsOf(vehicle)} />
            ))}
          </ul>
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {dialogs}
    </>
  )
}
