/*
 * Lists the applications of businesses and lets administrators and resellers approve or reject
 * them. Each route sees only the applications that its user is in charge of, and a decision is
 * possible only while one is pending. Approval opens the business and its owner's account from the
 * stored details; rejection keeps a reason.
 */
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { isInCharge, TENANT_STATUS } from '../../people'
import { conflict, notFound } from '../../refusal'
import { table } from '../../tables'
import { openBusiness } from './tenants'

/** Businesses that applied from the mobile program. */
export const registrations = table({
  salonName: '',
  city: '',
  district: '',
  address: '',
  addressDescription: null as string | null,
  contactEmail: '',
  contactPhone: '',
  ownerFirstName: '',
  ownerLastName: '',
  ownerEmail: '',
  ownerPhone: '',
  ownerPassword: '',
  resellerId: null as string | null,
  status: TENANT_STATUS.pendingApproval,
  rejectionReason: '',
  createdAt: '',
})

const registrationsInCharge = ({ service, user }: Call) =>
  registrations(service).all.filter(registration => isInCharge(user, registration))

/**
 * An application that someone else is in charge of gets the same answer as an unknown id, so its
 * existence isn't given away. One that was already decided is a conflict.
 */
function pending(call: Call, id: string) {
  const registration = registrationsInCharge(call).find(registration => registration.id === id)
  if (!registration) throw notFound('Başvuru bulunamadı.')
  if (registration.status !== TENANT_STATUS.pendingApproval) throw conflict('Bu başvuru daha önce sonuçlandırılmış.')
  return registration
}

feature({
  for: ['SystemAdmin', 'ResellerAdmin'],
  routes: [
    get('/salon-registrations', call => {
      const search = ['salonName', 'contactEmail', 'ownerEmail', 'city'] as const
      const page = pageOf(selectRows(registrationsInCharge(call), call.query, { search }), call.query)
      // The password is kept with the application because approval needs it. Taking it out here
      // keeps it from the list's answer.
      return { ...page, items: page.items.map(({ ownerPassword, ...registration }) => registration) }
    }),
    post('/salon-registrations/:id/approve', (call, id) => {
      const registration = pending(call, id)
      const { salonName: name, city, district, address, contactEmail, contactPhone, resellerId } = registration
      // Comes before the change of status, so if opening the business throws, the application
      // stays pending and can be approved again.
      openBusiness(call.service, {
        business: { name, city, district, address, contactEmail, contactPhone, resellerId },
        owner: {
          firstName: registration.ownerFirstName,
          lastName: registration.ownerLastName,
          phone: registration.ownerPhone,
          email: registration.ownerEmail,
          password: registration.ownerPassword,
        },
      })
      registration.status = TENANT_STATUS.active
    }),
    post('/salon-registrations/:id/reject', (call, id) => {
      const rejectionReason = call.body.text('reason')
      // The check throws before anything is assigned, so a decided application keeps its status
      // and reason.
      Object.assign(pending(call, id), { status: TENANT_STATUS.rejected, rejectionReason })
    }),
  ],
})
