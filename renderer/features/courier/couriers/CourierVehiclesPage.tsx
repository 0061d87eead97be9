import { useQuery } from '@tanstack/react-query'
import { Pencil, Plus, Trash2, Truck } from 'lucide-react'
import { type CourierVehicle, courierVehiclesApi, courierVehiclesQuery } from '@/services/api/couriers'
import { COURIER_FUEL_LABELS, CourierVehicleStatus } from '@/services/enums/courier'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { statusPill } from '@/ui/ToneBadge'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { EDIT_VEHICLE, VehicleDialog } from './VehicleDialog'
import { VEHICLE_LABELS } from './vehicleLabels'

const labelIn = (labels: Partial<Record<number, string>>, value?: number) => labels[value ?? -1] ?? value

export default function CourierVehiclesPage() {
  const { create, edit, askToDelete, dialogs } = useRecordDialogs({
    queryOf: id => recordIn(courierVehiclesQuery(), id),
    title: EDIT_VEHICLE,
    errorText: 'Araç yüklenemedi.',
    form: (vehicle, onClose) => <VehicleDialog vehicle={vehicle} onClose={onClose} />,
    deletionOf: ({ id, plate }) => ({
      title: 'Aracı Sil',
      message: `"${plate}" plakali araci silmek istediginize emin misiniz?`,
      confirmText: 'Sil',
      send: () => courierVehiclesApi.deleteVehicle(id),
      changes: ['couriers'],
      failed: 'Araç silinemedi.',
    }),
  })
  return (
    <>
      <PageHeader title="Araclar">
        <Button icon={Plus} onClick={create}>
          Arac Ekle
        </Button>
      </PageHeader>
      <QueryView
        query={useQuery(courierVehiclesQuery())}
        loading={<PageLoader />}
        errorText="Araçlar yüklenemedi."
        empty={
          <EmptyState
            icon={Truck}
            title="Henuz arac eklenmemis"
            description="Kuryelere atamak icin arac ekleyin."
            action={{ label: 'Arac Ekle', onClick: create }}
          />
        }
      >
        {vehicles => <DataTable label="Araclar" rows={vehicles} columns={[...COLUMNS, actionsOf(edit, askToDelete)]} />}
      </QueryView>
      {dialogs}
    </>
  )
}

const VehicleStatusBadge = statusPill(
  {
    [CourierVehicleStatus.Free]: ['green', 'Musait'],
    [CourierVehicleStatus.InUse]: ['amber', 'Kullanimda'],
    [CourierVehicleStatus.InMaintenance]: ['red', 'Bakimda'],
  },
  { unknownLabel: () => 'Bilinmiyor' },
)

const modelText = ({ model, year, color }: CourierVehicle) =>
  `${model}${year ? ` (${year})` : ''}${color ? ` - ${color}` : ''}`

const COLUMNS: Column<CourierVehicle>[] = [
  { header: 'Plaka', cell: ({ plate }) => <span className="whitespace-nowrap font-medium">{plate}</span> },
  { header: 'Model', className: 'min-w-40', cell: modelText },
  { header: 'Tip', from: 'md', cell: ({ vehicleType }) => labelIn(VEHICLE_LABELS, vehicleType) },
  { header: 'Yakit', from: 'xl', cell: ({ fuelType }) => labelIn(COURIER_FUEL_LABELS, fuelType) },
  {
    header: 'Navigasyon',
    from: '2xl',
    cell: ({ navigationDevice, navigationDeviceSerial }) =>
      navigationDevice ? `${navigationDevice}${navigationDeviceSerial ? ` (${navigationDeviceSerial})` : ''}` : '-',
  },
  { header: 'Durum', cell: ({ status }) => <VehicleStatusBadge value={status ?? -1} /> },
  { header: 'Atanan Kurye', from: 'lg', cell: ({ courierName }) => courierName || '-' },
]

const actionsOf = (
  onEdit: (vehicle: CourierVehicle) => void,
  onDelete: (vehicle: CourierVehicle) => void,
): Column<CourierVehicle> => ({
  header: 'Islemler',
  isActions: true,
  cell: vehicle => (
    <span className="whitespace-nowrap">
      <IconButton icon={Pencil} label={`${vehicle.plate}: Duzenle`} onClick={() => onEdit(vehicle)} />
      <IconButton icon={Trash2} label={`${vehicle.plate}: Sil`} onClick={() => onDelete(vehicle)} />
    </span>
  ),
})
