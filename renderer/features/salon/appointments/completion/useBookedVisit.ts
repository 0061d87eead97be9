import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type Appointment, appointmentQuery, type ScheduleAppointment } from '@/services/api/appointments'
import { customerQuery } from '@/services/api/customers'
import { activeServicesQuery } from '@/services/api/salonServices'
import { AppointmentStatus } from '@/services/enums/salon'
import { allFacts, factsIn } from '@/ui/seenFacts'
import { bookedServices, withBooked } from '../../serviceChoices'
import { creditOf, type VisitBill, visitPrice } from './completion'

/** The booked services and the customer's prepaid amount. `billWith` also calculates the price of other services. */
export function useBookedVisit(appointment: ScheduleAppointment) {
  const { appointmentId, customerId } = appointment
  const query = useQuery(appointmentQuery(appointmentId))
  const [record, setRecord] = useState<Appointment>()
  // Once a visit is completed, the server returns the amount paid as its price. After a lost answer, the retry needs
  // the record from before.
  if (query.data && query.data !== record && query.data.status !== AppointmentStatus.Completed) setRecord(query.data)
  const { data: offered = [] } = useQuery(activeServicesQuery())
  const customer = useQuery({
    ...customerQuery(customerId),
    enabled: Boolean(customerId),
    // Employees who may not read customers were already told so by the appointment's detail: a retry would repeat that.
    retryOnMount: false,
  })
  // The calendar's data contains no service ids: until the record is loaded, no service is preselected.
  const booked = record ?? appointment
  const services = bookedServices(booked)
  return {
    query,
    record,
    customer: customer.data,
    isReading: query.isPending || customer.isLoading,
    /** The data that the user sees when completing the visit. If it has changed since, nothing is sent. */
    facts:
      query.data &&
      allFacts(
        factsIn(appointmentQuery(appointmentId), one => [
          bookedServices(one).map(({ id }) => id),
          one.totalAmount,
          one.status,
        ]),
        customer.data && factsIn(customerQuery(customerId), ({ balance }) => balance),
      ),
    services,
    serviceIds: services.map(({ id }) => id),
    billWith: (serviceIds: readonly string[]): VisitBill => ({
      price: visitPrice(serviceIds, booked, withBooked(offered, services)),
      credit: creditOf(customer.data),
    }),
  }
}
