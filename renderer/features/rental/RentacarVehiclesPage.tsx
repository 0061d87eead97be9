import { useQuery } from '@tanstack/react-query'
import { CarFront, Plus } from 'lucide-react'
import { type RentalVehicle, rentalVehiclesApi, vehicleClassesQuery } from '@/services/api/rentacar'
import { toSelectOptions } from '@/services/enums/options'
import { RENTAL_VEHICLE_STATUS_LABELS } from '@/services/enums/rentacar'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { RentalVehicleCard } from './fleet/RentalVehicleCard'
import { RentalVehicleFormModal } from './fleet/RentalVehicleFormModal'
import { useRecordDialogs } from './useRecordDialogs'

export default function RentacarVehiclesPage() {
  const { data: classes = [] } = useQuery(vehicleClassesQuery())
  const { create, actionsOf, dialogs } = useRecordDialogs(RentalVehicleFormModal, ({ id, plate }) => ({
    title: 'Aracı Sil',
    message: `"${plate}" plakalı aracı silmek istediğinize emin misiniz?`,
    send: () => rentalVehiclesApi.delete(id),
    done: 'Araç silindi',
    failed: 'Araç silinirken hata oluştu',
  }))
  const list = usePagedList<RentalVehicle, { classId: string; status: string }>({
    queryKey: ['rentacar-vehicles'],
    shows: ['vehicles'],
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
  return (
    <>
      <PageHeader title="Filo & Araçlar" subtitle="Araç envanteri yönetimi">
        <Button icon={Plus} onClick={create}>
          Yeni Araç
        </Button>
      </PageHeader>
      <div className="mb-4 flex flex-wrap gap-3">
        <FormField label="Ara" className="min-w-44 max-w-md flex-1">
          <TextInput
            type="search"
            placeholder="Plaka, marka, model..."
            value={list.search}
            onChange={({ target }) => list.setSearch(target.value)}
          />
        </FormField>
        <FormField label="Sınıf" className="w-48">
          <SelectInput
            placeholder="Tümü"
            options={classes.map(({ id, name }) => ({ value: id, label: name }))}
            value={list.filters.classId}
            onChange={({ target }) => list.setFilters({ classId: target.value })}
          />
        </FormField>
        <FormField label="Durum" className="w-48">
          <SelectInput
            placeholder="Tümü"
            options={toSelectOptions(RENTAL_VEHICLE_STATUS_LABELS)}
            value={list.filters.status}
            onChange={({ target }) => list.setFilters({ status: target.value })}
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
              <RentalVehicleCard key={vehicle.id} vehicle={vehicle} actions={actionsOf(vehicle)} />
            ))}
          </ul>
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {dialogs}
    </>
  )
}
