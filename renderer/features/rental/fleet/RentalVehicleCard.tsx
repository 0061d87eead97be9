/*
 * Draws one rental vehicle as a card and lets the user change its online switch and its status in
 * place. Each of the two controls has its own `useWrite`, so a pending write disables its own
 * control and leaves the other usable. Neither keeps a local copy of the value: they show what the
 * `vehicle` prop holds, so a change becomes visible once the parent passes in the changed record.
 */
import { CarFront } from 'lucide-react'
import type { ReactNode } from 'react'
import { type RentalVehicle, rentalVehiclesApi } from '@/services/api/rentacar'
import { toSelectOptions } from '@/services/enums/options'
import { FUEL_TYPE_LABELS, RENTAL_VEHICLE_STATUS_LABELS, TRANSMISSION_TYPE_LABELS } from '@/services/enums/rentacar'
import { CoverPhoto } from '@/ui/CoverPhotos'
import { RecordCard } from '@/ui/RecordCard'
import { SelectInput } from '@/ui/SelectInput'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { useStatusCheck } from '@/ui/useStatusCheck'
import { useWrite } from '@/ui/useWrite'
import { formatTlPlain } from '@/utils/money'
import { joined } from '@/utils/text'
import { VehicleStatusBadge } from '../statusBadges'

interface RentalVehicleCardProps {
  vehicle: RentalVehicle
  /** The last buttons of the card. */
  actions: ReactNode
}

export function RentalVehicleCard({ vehicle, actions }: RentalVehicleCardProps) {
  // The default makes a record without `isActive` count as active.
  const { plate, brand, model, status, photos, isActive = true } = vehicle
  return (
    <RecordCard isActive={isActive} className="gap-3">
      <CoverPhoto photos={photos} alt={plate} icon={CarFront} />
      <div className="flex items-start gap-3">
        <div className="mr-auto min-w-0">
          <h2 className="font-semibold wrap-anywhere">
            {brand} {model}
          </h2>
          <p className="text-faint">{plate}</p>
        </div>
        <VehicleStatusBadge value={status} />
      </div>
      <Facts {...vehicle} />
      <OnlineSwitch {...vehicle} />
      <div className="mt-auto flex items-center gap-2">
        <StatusChoice {...vehicle} />
        {actions}
      </div>
    </RecordCard>
  )
}

/**
 * Fuel and transmission are compared with undefined, not tested for truth, so a choice numbered 0
 * would keep its label. A missing class or model year is dropped together with its dot, while a
 * missing seat count reads "0 koltuk".
 */
const Facts = ({ vehicleClassName, modelYear, fuelType, transmission, seatCount, dailyBaseRate }: RentalVehicle) => (
  <div className="text-muted text-sm">
    <p>{[vehicleClassName, modelYear].filter(Boolean).join(' • ')}</p>
    <p>
      {joined(
        ' • ',
        fuelType !== undefined && FUEL_TYPE_LABELS[fuelType],
        transmission !== undefined && TRANSMISSION_TYPE_LABELS[transmission],
        `${seatCount ?? 0} koltuk`,
      )}
    </p>
    <p>Günlük: {formatTlPlain(dailyBaseRate)}</p>
  </div>
)

function OnlineSwitch({ id, isOpenToOnlineReservation: isOpen = false }: RentalVehicle) {
  const toggle = useWrite({
    // The wanted state is passed in by the caller, so `done` can choose its message from that same
    // flag instead of from the answer.
    send: (next: boolean) => rentalVehiclesApi.updateOnline(id, next),
    changes: ['vehicles'],
    done: (_, next) => (next ? 'Online rezervasyona açıldı' : 'Online rezervasyona kapatıldı'),
    failed: 'İşlem sırasında hata oluştu',
  })
  return (
    <div className="flex items-center justify-between gap-3" title="Online rezervasyona açık">
      Online Rezervasyon
      <ToggleSwitch
        label="Online rezervasyona açık"
        value={isOpen}
        disabled={toggle.isPending}
        onToggle={() => toggle.run(!isOpen)}
      />
    </div>
  )
}

function StatusChoice({ id, status }: RentalVehicle) {
  const checkStatus = useStatusCheck(status)
  const change = useWrite({
    // The record is read again right before the write, and `checkStatus` gets the fresh status and
    // the wanted one. It has to run before `updateStatus`: if it throws, nothing is sent.
    async send(next: number) {
      // A colleague may have handed the vehicle over meanwhile.
      checkStatus((await rentalVehiclesApi.getById(id)).status, next)
      return rentalVehiclesApi.updateStatus(id, next)
    },
    changes: ['vehicles'],
    done: 'Durum güncellendi',
    failed: 'Durum güncellenirken hata oluştu',
  })
  // A select reports its value as text, so "2" is turned into the number 2 before it is sent.
  return (
    <SelectInput
      aria-label="Durum"
      options={toSelectOptions(RENTAL_VEHICLE_STATUS_LABELS)}
      value={status}
      disabled={change.isPending}
      onChange={({ target }) => change.run(Number(target.value))}
    />
  )
}
