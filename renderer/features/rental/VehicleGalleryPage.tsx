/*
 * Lists the vehicles of the gallery page by page, with a search, chips for the publish status and
 * a select for the body type. Both kinds of filter write to the same `usePagedList` state, from
 * which `load` builds the request. VehicleList shows the rows, and the dialogs for creating,
 * changing and deleting come from `useRentalDialogs`.
 */
import { Plus } from 'lucide-react'
import { type GalleryVehicle, galleryVehicleQuery, galleryVehiclesApi } from '@/services/api/vehicleGallery'
import { GALLERY_PUBLISH_STATUS_LABELS, VEHICLE_BODY_TYPE_LABELS } from '@/services/enums/gallery'
import { toNumericOptions, toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { FilterChips } from '@/ui/FilterChips'
import { PageHeader } from '@/ui/PageHeader'
import { usePagedList } from '@/ui/usePagedList'
import { GalleryVehicleCard } from './gallery/GalleryVehicleCard'
import { GalleryVehicleFormModal } from './gallery/GalleryVehicleFormModal'
import { useRentalDialogs } from './useRentalDialogs'
import { VehicleList } from './VehicleList'

interface Filters {
  /**
   * The chips carry numbers, so the status needs no conversion, and `undefined` stands for no
   * filter. The type comes from a select and is text, with '' for no filter.
   */
  status: number | undefined
  type: string
}

/**
 * The first chip has the value `undefined`, the same as the initial filter, so it is the one
 * chosen when the page opens.
 */
const STATUS_CHIPS = [{ value: undefined, label: 'Tümü' }, ...toNumericOptions(GALLERY_PUBLISH_STATUS_LABELS)]

export default function VehicleGalleryPage() {
  const list = usePagedList<GalleryVehicle, Filters>({
    queryKey: ['gallery-vehicles'],
    shows: ['vehicles'],
    // Only `type` is converted: '3' is sent as 3 and '' as `undefined`. The status goes through
    // untouched, so a status of 0 would not be lost.
    load: ({ search, status, type, pageNumber: page, pageSize }) =>
      galleryVehiclesApi.getAll({ search, status, type: type ? Number(type) : undefined, page, pageSize }),
    initialFilters: { status: undefined, type: '' },
  })
  // Needs `list` to exist already, since it takes the list's query key. The vehicle itself is
  // looked up by id with `galleryVehicleQuery`.
  const { create, actionsOf, dialogs } = useRentalDialogs(
    GalleryVehicleFormModal,
    galleryVehicleQuery,
    ({ id, brand, model }) => ({
      title: 'Aracı Sil',
      message: `"${brand} ${model}" aracını silmek istediğinize emin misiniz?`,
      send: () => galleryVehiclesApi.delete(id),
      done: 'Araç silindi',
      failed: 'Araç silinirken hata oluştu',
    }),
    list.queryKey,
  )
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
      <VehicleList
        list={list}
        searchHint="Marka, model, başlık..."
        filters={[
          {
            label: 'Araç Tür',
            options: toSelectOptions(VEHICLE_BODY_TYPE_LABELS),
            value: list.filters.type,
            onChange: type => list.setFilters({ type }),
          },
        ]}
      >
        {vehicle => <GalleryVehicleCard key={vehicle.id} vehicle={vehicle} actions={actionsOf(vehicle)} />}
      </VehicleList>
      {dialogs}
    </>
  )
}
