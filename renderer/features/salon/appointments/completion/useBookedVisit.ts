import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type Appointment, appointmentQuery, type ScheduleAppointment } from '@/services/api/appointments'
import { customerQuery } from '@/services/api/customers'
import { activeServicesQuery } from '@/services/api/salonServices'
import { AppointmentStatus } from '@/services/enums/salon'
import { allFacts, factsIn } from '@/ui/seenFacts'
import { bookedServices, withBooked } from '../../serviceChoices'
import { creditOf, type VisitBill, visitPrice } from './completion'

/** What was booked, what it costs with these or other services, and what the customer has paid ahead. */
export function useBookedVisit(appointment: ScheduleAppointment) {
  const { appointmentId, customerId } = appointment
  const query = useQuery(appointmentQuery(appointmentId))
  const [record, setRecord] = useState<Appointment>()
  // Once a visit is completed, the server says that it cost the amount paid. After a lost answer, the next try needs the
  // record from before.
  if (query.data && query.data !== record && query.data.status !== AppointmentStatus.Completed) setRecord(query.data)
  const { data: offered = [] } = useQuery(activeServicesQuery())
  const customer = useQuery({
    ...customerQuery(customerId),
    enabled: Boolean(customerId),
    // The appointment's detail has just told employees who may not see customers.
    retryOnMount: false,
  })
  // The calendar knows services by name only: without the record none is marked.
  const booked = record ?? appointment
  const services = bookedServices(booked)
  return {
    query,
    record,
    customer: customer.data,
    isReading: query.isPending || customer.isLoading,
    /** What a completion rests on. */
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
