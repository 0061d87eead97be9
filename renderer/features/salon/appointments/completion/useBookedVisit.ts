import { useQuery } from '@tanstack/react-query'
import { appointmentQuery, type ScheduleAppointment } from '@/services/api/appointments'
import { activeServicesQuery } from '@/services/api/salonServices'
import { bookedServices, withBooked } from '../../serviceChoices'
import { visitPrice } from './completion'

/** What was booked, and what the visit costs with it or with other services. */
export function useBookedVisit(appointment: ScheduleAppointment) {
  const record = useQuery(appointmentQuery(appointment.appointmentId))
  const { data: offered = [] } = useQuery(activeServicesQuery())
  // The calendar knows services by name only: without the record none is marked.
  const booked = record.data ?? appointment
  const services = bookedServices(booked)
  return {
    record,
    services,
    serviceIds: services.map(({ id }) => id),
    priceWith: (serviceIds: readonly string[]) => visitPrice(serviceIds, booked, withBooked(offered, services)),
  }
}
