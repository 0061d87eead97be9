/*
 * Keeps a salon's appointments, lists them, lets their status be changed and adds an appointment
 * count to the customer data and to the usage report. The demo rows go to the restaurant and take
 * their service names and prices from `salonServices`, so those must be seeded before
 * `seedAppointments` runs.
 */
import { AppointmentStatus } from '@/services/enums/salon'
import { DEMO_CUSTOMER_IDS, daysAgo } from '../demoCustomers'
import { feature, get, put } from '../feature'
import { pageOf, selectRows } from '../lists'
import type { Tenant } from '../people'
import { conflict } from '../refusal'
import { table } from '../tables'
import { describeCustomers } from './customers'
import { salonServices } from './salonServices'

export const appointments = table({
  customerId: '',
  appointmentDate: '',
  startTime: '',
  endTime: '',
  status: AppointmentStatus.Pending,
  services: [] as { serviceId: string; serviceName: string; staffName: string; price: number }[],
  chairName: '',
  staffName: '',
  totalAmount: 0,
  notes: '',
  cancellationReason: '',
  createdAt: '',
})

describeCustomers({
  // Counted from the rows on each call, so there is no stored total to keep in step when
  // appointments change.
  figures: (tenant, { id }) => ({
    totalAppointments: appointments(tenant).all.filter(({ customerId }) => customerId === id).length,
  }),
})

const { Pending, Approved, Rejected, Completed, Cancelled, NoShow, InProgress } = AppointmentStatus

feature({
  routes: [
    get('/appointments', ({ tenant, query }) =>
      pageOf(selectRows(appointments(tenant).all, query, { date: 'appointmentDate' }), query),
    ),
    put('/appointments/:id/status', ({ tenant, body }, id) => {
      const { status } = appointments(tenant).get(id)
      const next = body.number('status')
      // Only a pending or approved appointment can be cancelled: a completed one, or one already
      // cancelled, is refused. Changes to other statuses aren't restricted here.
      if (next === Cancelled && status !== Pending && status !== Approved)
        throw conflict('Bu randevu artık iptal edilemez.')
      // The reason is written with every status change, not just with a cancellation.
      appointments(tenant).change(id, { status: next, cancellationReason: body.text('cancellationReason', '') })
    }),
  ],
  usage: { appointments: tenant => appointments(tenant).all.length },
  seed: ({ restaurant }) => seedAppointments(restaurant),
})

function seedAppointments(tenant: Tenant) {
  const offered = salonServices(tenant).all
  // Indexes 0 to 41 run through these seven exactly six times, which gives 24 completed
  // appointments and six each of the other three. Another length would shift that mix.
  const past = [Completed, Completed, Completed, NoShow, Completed, Cancelled, Rejected]
  for (let index = 0; index < 45; index++) {
    // Without services the remainder is NaN and `service` undefined; the appointment then has an
    // empty service list and a total of 0.
    const service = offered[index % offered.length]
    const isComing = index >= 42
    const status = isComing ? [InProgress, Approved, Pending][index - 42] : past[index % past.length]
    // Dates are nine days apart: index 0 is 387 days ago, index 43 is today and index 44 is nine
    // days ahead. Every fifth row, beginning with the first, has a note.
    appointments(tenant).add({
      customerId: DEMO_CUSTOMER_IDS.regular,
      appointmentDate: daysAgo((43 - index) * 9),
      startTime: '14:30:00',
      endTime: '16:00:00',
      status,
      services: service
        ? [{ serviceId: service.id, serviceName: service.name, staffName: 'Emre Kaya', price: service.price }]
        : [],
      chairName: 'Bahçe salonu',
      staffName: 'Emre Kaya',
      totalAmount: service?.price ?? 0,
      notes: index % 5 ? '' : 'Pencere kenarı istedi.',
      createdAt: daysAgo((43 - index) * 9 + 5),
    })
  }
}
