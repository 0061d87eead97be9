/*
 * Records what was done at an appointment: services, products used, pictures and the package
 * session that paid for it. Saving drafts the card, settles the session, writes an activity log
 * entry and then stores the card under the appointment's id. Reading turns the stored ids and
 * object names into names and addresses.
 */
import { randomUUID } from 'node:crypto'
import { ActivityLogType } from '@/services/enums/finance'
import type { Call } from '../../call'
import { feature, get, put } from '../../feature'
import type { Tenant } from '../../people'
import { conflict, notFound } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { logActivity } from '../finance/activityLog'
import { customerPackages, viewSold } from '../packages/packages'
import { products } from '../products/products'
import { addressOf } from '../shell/files'
import { appointments } from './dayPlan'
import { salonServices } from './salonServices'

/** Under the appointment's id. */
export const reportCards = table({
  description: '',
  serviceIds: [] as string[],
  products: [] as { productId: string; quantity: number; notes?: string }[],
  /** Object names of the stored files. */
  imageUrls: [] as string[],
  customerPackageId: null as string | null,
  sessionNumber: null as number | null,
})

type ReportCard = RowOf<typeof reportCards>

/**
 * Names are looked up at reading time, so a renamed service or product shows its new name, and one
 * that is no longer found has none.
 */
function view(card: ReportCard, call: Call) {
  const { serviceIds, imageUrls, ...fields } = card
  return {
    ...fields,
    services: serviceIds.map(serviceId => ({
      serviceId,
      serviceName: salonServices(call.tenant).find(serviceId)?.name,
    })),
    products: card.products.map(used => ({
      ...used,
      productName: products(call.tenant).find(used.productId)?.name,
    })),
    images: imageUrls.map(objectName => ({ objectName, imageUrl: addressOf(call, objectName) })),
  }
}

/**
 * Uses one session of the package that the card names. If the card named another package before, that one gets its
 * session back.
 */
function settleSession(tenant: Tenant, card: ReportCard) {
  const { id: appointmentId, customerPackageId } = card
  const named = customerPackageId ? customerPackages(tenant).get(customerPackageId) : undefined
  // The earlier package is found through its usages, not through the old card, so the packages
  // alone tell where the session was taken.
  const known = customerPackages(tenant).all.find(({ usages }) =>
    usages.some(usage => usage.appointmentId === appointmentId),
  )
  // Saving again with the same package, or without one before and now, changes nothing, so a
  // second save doesn't use a second session. The comparison needs `get` and `all` to hand out the
  // same row object.
  if (named === known) return
  if (named) {
    const { customerId, appointmentDate } = appointments(tenant).get(appointmentId)
    // Both refusals come before the first change, so a rejected package leaves the old one with
    // its usage.
    if (named.customerId !== customerId) throw conflict('Bu paket başka bir müşteriye ait.')
    if (!viewSold(named).canBeUsed) throw conflict('Bu paketten seans kullanılamaz.')
    // The usage goes to the front of the list and carries the name of the card's first service
    // only.
    named.usages.unshift({
      id: randomUUID(),
      appointmentId,
      usageDate: `${appointmentDate}T09:00:00Z`,
      serviceName: salonServices(tenant).find(card.serviceIds[0] ?? '')?.name ?? '',
      staffName: '',
      notes: 'Randevu karnesi',
    })
  }
  // Also runs when the card names no package any more: the session is then given back without
  // another being used.
  if (known) known.usages = known.usages.filter(usage => usage.appointmentId !== appointmentId)
}

export function saveReportCard(tenant: Tenant, appointmentId: string, sent: unknown) {
  const card = { ...reportCards(tenant).draft(sent), id: appointmentId }
  // Must come before the log entry and the card, because it can throw; a refused package then
  // leaves neither behind.
  settleSession(tenant, card)
  const { customerId, staffId, appointmentDate: at } = appointments(tenant).get(appointmentId)
  const description = card.description || 'Randevu karnesi'
  logActivity(tenant, { type: ActivityLogType.ReportCard, description, customerId, staffId, at })
  return reportCards(tenant).add(card)
}

feature({
  module: 'appointments',
  routes: [
    get('/appointments/:id/report-card', (call, id) => {
      const card = reportCards(call.tenant).find(id)
      if (!card) throw notFound('Bu randevu için karne bulunamadı.')
      return view(card, call)
    }),
    put('/appointments/:id/report-card', (call, id) => view(saveReportCard(call.tenant, id, call.body.raw), call)),
  ],
})
