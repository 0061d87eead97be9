/*
 * Lists the fleet page by page, with a text search and filters for class and status.
 * `usePagedList` keeps the search, filters and page number and loads the rows, VehicleList draws
 * them, and `useRentalDialogs` supplies the create handler, the card actions and the dialogs. The
 * class filter takes its choices from a second query.
 */
import { useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { type RentalVehicle, rentalVehicleQuery, rentalVehiclesApi, vehicleClassesQuery } from '@/services/api/rentacar'
import { toSelectOptions } from '@/services/enums/options'
import { RENTAL_VEHICLE_STATUS_LABELS } from '@/services/enums/rentacar'
import { Button } from '@/ui/Button'
import { PageHeader } from '@/ui/PageHeader'
import { usePagedList } from '@/ui/usePagedList'
import { RentalVehicleCard } from './fleet/RentalVehicleCard'
import { RentalVehicleFormModal } from './fleet/RentalVehicleFormModal'
import { useRentalDialogs } from './useRentalDialogs'
import { VehicleList } from './VehicleList'

export default function RentacarVehiclesPage() {
  // While the classes load, the filter simply has no classes to offer; the vehicles do not wait
  // for them.
  const { data: classes = [] } = useQuery(vehicleClassesQuery())
  const list = usePagedList<RentalVehicle, { classId: string; status: string }>({
    queryKey: ['rentacar-vehicles'],
    shows: ['vehicles'],
    // Select values are text, so a chosen status becomes a number, and an empty class or status
    // becomes `undefined`, meaning no filter. The search text is passed on as it is.
    load: ({ search, classId, status, pageNumber: page, pageSize }) =>
      rentalVehiclesApi.getAll({
        searchTerm: search,
        classId: classId || undefined,
        status: status ? Number(status) : undefined,
        page,
        pageSize,
      }),
    initialFilters: { classId: '', status: '' },
  })
  // A vehicle is looked up with its own query by id, not in the list, which holds one page at a
  // time. The list must be set up first, because its query key is passed on here.
  const { create, actionsOf, dialogs } = useRentalDialogs(
    RentalVehicleFormModal,
    rentalVehicleQuery,
    ({ id, plate }) => ({
      title: 'Aracı Sil',
      message: `"${plate}" plakalı aracı silmek istediğinize emin misiniz?`,
      send: () => rentalVehiclesApi.delete(id),
      done: 'Araç silindi',
      failed: 'Araç silinirken hata oluştu',
    }),
    list.queryKey,
  )
  return (
    <>
      <PageHeader title="Filo & Araçlar" subtitle="Araç envanteri yönetimi">
        <Button icon={Plus} onClick={create}>
          Yeni Araç
        </Button>
      </PageHeader>
      <VehicleList
        list={list}
        searchHint="Plaka, marka, model..."
        filters={[
          {
            label: 'Sınıf',
            options: classes.map(({ id, name }) => ({ value: id, label: name })),
            value: list.filters.classId,
            onChange: classId => list.setFilters({ classId }),
          },
          {
            label: 'Durum',
            options: toSelectOptions(RENTAL_VEHICLE_STATUS_LABELS),
            value: list.filters.status,
            onChange: status => list.setFilters({ status }),
          },
        ]}
      >
        {vehicle => <RentalVehicleCard key={vehicle.id} vehicle={vehicle} actions={actionsOf(vehicle)} />}
      </VehicleList>
      {dialogs}
    </>
  )
}
