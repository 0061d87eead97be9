import { useQuery } from '@tanstack/react-query'
import { appointmentQuery, type ScheduleAppointment, servicesOf } from '@/services/api/appointments'
import { activeServicesQuery } from '@/services/api/salonServices'
import { withBooked } from '../../serviceChoices'
import { serviceIdsOf } from '../booking/booking'
import { visitPrice } from './completion'

/** What was booked, and what the visit costs with it or with other services. */
export function useBookedVisit(appointment: ScheduleAppointment) {
  const record = useQuery(appointmentQuery(appointment.appointmentId))
  const { data: offered = [] } = useQuery(activeServicesQuery())
  // The calendar knows services by name only: without the record none is marked.
  const booked = record.data ?? appointment
  const services = servicesOf(booked)
  return {
    record,
    services,
    serviceIds: serviceIdsOf(booked),
    priceWith: (serviceIds: readonly string[]) => visitPrice(serviceIds, booked, withBooked(offered, services)),
  }
}
