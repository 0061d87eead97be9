import { randomUUID } from 'node:crypto'
import type { Call } from '../../call'
import { feature, get, put } from '../../feature'
import type { Tenant } from '../../people'
import { conflict, notFound } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { customerPackages, viewSold } from '../packages/packages'
import { products } from '../products/products'
import { addressOf } from '../shell/files'
import { appointments } from './dayPlan'
import { salonServices } from './salonServices'

/** By appointment. */
export const reportCards = table({
  description: '',
  serviceIds: [] as string[],
  products: [] as { productId: string; quantity: number; notes?: string }[],
  /** Under which the files are kept. */
  imageUrls: [] as string[],
  customerPackageId: null as string | null,
  sessionNumber: null as number | null,
})

function view(card: RowOf<typeof reportCards>, call: Call) {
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

/** However often a card is saved, it uses one session. */
function spendSession(tenant: Tenant, appointmentId: string, packageId: string, serviceName: string) {
  const { customerId, appointmentDate } = appointments(tenant).get(appointmentId)
  const sold = customerPackages(tenant).get(packageId)
  if (sold.customerId !== customerId) throw conflict('Bu paket başka bir müşteriye ait.')
  if (!viewSold(sold).canBeUsed) throw conflict('Bu paketten seans kullanılamaz.')
  const usageDate = `${appointmentDate}T09:00:00Z`
  sold.usages.unshift({ id: randomUUID(), usageDate, serviceName, staffName: '', notes: 'Randevu karnesi' })
}

export function saveReportCard(tenant: Tenant, appointmentId: string, sent: unknown) {
  const before = reportCards(tenant).find(appointmentId)
  const card = { ...reportCards(tenant).draft(sent), id: appointmentId }
  const packageId = card.customerPackageId
  const [firstService = ''] = card.serviceIds
  if (packageId && packageId !== before?.customerPackageId)
    spendSession(tenant, appointmentId, packageId, salonServices(tenant).find(firstService)?.name ?? '')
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
