import type { Appointment, AppointmentService } from '@/services/api/appointments'
import type { SalonService } from '@/services/api/salonServices'

/** A service that a form offers. Name, length and price may be unknown if it was booked and is no longer active. */
export type ServiceChoice = Pick<SalonService, 'id'> & Partial<Pick<SalonService, 'name' | 'durationMinutes' | 'price'>>

export type BookedRecord = Pick<Appointment, 'services' | 'appointmentServices'>

const nameOf = (service: AppointmentService) =>
  (typeof service === 'string' ? service : service.serviceName || service.name) || undefined

const withIds = (services: readonly AppointmentService[]) =>
  services.flatMap((service): ServiceChoice[] => {
    if (typeof service === 'string' || !service.serviceId) return []
    const { serviceId, durationMinutes, price } = service
    return [{ id: serviceId, name: nameOf(service), durationMinutes, price: price ?? undefined }]
  })

/** Reads both lists of the record: either may hold the ids, and the prices may be only in the other. */
export function bookedServices({ services, appointmentServices }: BookedRecord): ServiceChoice[] {
  const [first, second] = [services ?? [], appointmentServices ?? []]
  const booked = withIds(first)
  if (booked.length === 0) return withIds(second)
  const priceOf = (name: string | undefined) => {
    const priced = second.find(service => name !== undefined && nameOf(service) === name)
    return typeof priced === 'object' ? (priced.price ?? undefined) : undefined
  }
  return booked.map(service => ({ ...service, price: service.price ?? priceOf(service.name) }))
}

/** The booked services with the terms that were agreed, even if no longer active, followed by all other services. */
export function withBooked(offered: readonly SalonService[], booked: readonly ServiceChoice[]): ServiceChoice[] {
  const agreed = booked.map(({ id, name, durationMinutes, price }) => {
    const now = offered.find(service => service.id === id)
    return {
      id,
      name: name ?? now?.name,
      durationMinutes: durationMinutes ?? now?.durationMinutes,
      price: price ?? now?.price,
    }
  })
  return [...agreed, ...offered.filter(({ id }) => !booked.some(one => one.id === id))]
}
