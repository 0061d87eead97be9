import type { SalonService } from '@/services/api/salonServices'
import { formatTl, sumMoney } from '@/utils/money'

interface ChosenServicesProps {
  /** How many were chosen. `services` lacks those that are passive by now. */
  count: number
  services: readonly SalonService[]
}

export function ChosenServices({ count, services }: ChosenServicesProps) {
  if (count === 0) return null
  const minutes = services.reduce((sum, { durationMinutes }) => sum + durationMinutes, 0)
  return (
    <p className="mt-2 flex flex-wrap justify-between gap-2 rounded-md bg-sunken px-3 py-2 text-sm tabular-nums">
      <span>
        {count} hizmet secildi • Toplam {minutes} dk
      </span>
      <strong>{formatTl(sumMoney(services.map(({ price }) => price)))}</strong>
    </p>
  )
}
