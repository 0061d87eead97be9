import type { AppointmentService } from '@/services/api/appointments'
import type { SalonService } from '@/services/api/salonServices'

/** A service to mark in a form. Of one that was booked and is passive by now, not everything may be known. */
export type ServiceChoice = Pick<SalonService, 'id' | 'name'> & Partial<Pick<SalonService, 'durationMinutes' | 'price'>>

/** What was booked, at its price of then and though it may be passive by now, before all else that is on offer. */
export function withBooked(
  offered: readonly SalonService[],
  booked: readonly AppointmentService[],
): readonly ServiceChoice[] {
  const agreed = booked.flatMap((service): ServiceChoice[] => {
    if (typeof service === 'string' || !service.serviceId) return []
    const id = service.serviceId
    const now = offered.find(one => one.id === id)
    return [
      {
        id,
        name: service.serviceName || service.name || now?.name || 'Hizmet',
        durationMinutes: service.durationMinutes ?? now?.durationMinutes,
        price: service.price ?? now?.price,
      },
    ]
  })
  return [...agreed, ...offered.filter(({ id }) => !agreed.some(one => one.id === id))]
}
