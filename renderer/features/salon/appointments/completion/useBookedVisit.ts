import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type Appointment, appointmentQuery, type ScheduleAppointment } from '@/services/api/appointments'
import { customerQuery } from '@/services/api/customers'
import { type ReportCard, reportCardQuery } from '@/services/api/reportCards'
import { activeServicesQuery } from '@/services/api/salonServices'
import { AppointmentStatus } from '@/services/enums/salon'
import { allFacts, factsIn, type SeenFacts } from '@/ui/seenFacts'
import { isPermanentClientError } from '@/utils/polling'
import { bookedServices, withBooked } from '../../serviceChoices'
import { creditOf, type VisitBill, visitPrice } from './completion'

/** The package that has paid for the visit. A report card that isn't loaded yet, or can't be, counts as none. */
function packageOf(appointmentId: string): SeenFacts<unknown> {
  const { queryKey } = reportCardQuery(appointmentId)
  return {
    queryKeys: [queryKey],
    pick: read => read<ReportCard>(queryKey)?.customerPackageId ?? '',
    refetch: client => client.refetchQueries({ queryKey, exact: true }),
  }
}

/** The booked services, and how they are paid already. `billWith` also calculates the price of other services. */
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
    retryOnMount: ({ state }) => !isPermanentClientError(state.error),
  })
  const { data: card } = useQuery(reportCardQuery(appointmentId))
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
          one.staffId,
        ]),
        customer.data && factsIn(customerQuery(customerId), ({ balance }) => balance),
        packageOf(appointmentId),
      ),
    services,
    serviceIds: services.map(({ id }) => id),
    billWith: (serviceIds: readonly string[]): VisitBill => ({
      price: visitPrice(serviceIds, booked, withBooked(offered, services)),
      credit: creditOf(customer.data),
      usedSession: Boolean(card?.customerPackageId),
    }),
  }
}
