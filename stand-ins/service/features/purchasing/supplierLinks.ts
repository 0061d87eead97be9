/*
 * Connects businesses that buy from each other: the seller issues a code, and the buyer who enters
 * it gets a link to that seller. Invitations are stored with the seller, whereas links are stored
 * once for the whole service, so both sides see the same row and either can delete it. A buyer can
 * then tie one of its own supplier records to the linked business. That last step requires the
 * link to exist first.
 */
import { del, feature, get, post, put } from '../../feature'
import { type Tenant, tenants } from '../../people'
import { conflict, invalid, notFound } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { suppliers } from '../suppliers/suppliers'
import { newCode, statusName } from '../tenants/tenantLinks'

/** Businesses that sell to one another. Independent of the links between head offices and their branches. */
export const tradeLinks = table({ supplierId: '', customerId: '', linkedAt: '' })

/**
 * There is no status field: `statusName` is asked for it whenever it is needed. `usedByTenantName`
 * stays empty until somebody joins with the code.
 */
const supplierInvitations = table({
  code: '',
  description: '',
  createdAt: '',
  expiresAt: '',
  isCancelled: false,
  usedByTenantName: '',
})

const DAY_MS = 86_400_000

/** Clients expect the status of an invitation without Turkish letters. */
const plainLetters = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').replaceAll('ı', 'i')

/**
 * The code runs for full days from the moment of creation, not to the end of a calendar day: 7
 * days add 604,800,000 ms. Passing `createdAt` moves both timestamps together.
 */
export const invite = (tenant: Tenant, expirationDays: number, description = '', createdAt = new Date()) =>
  supplierInvitations(tenant).add({
    code: newCode(6),
    description,
    createdAt: createdAt.toISOString(),
    expiresAt: new Date(createdAt.getTime() + expirationDays * DAY_MS).toISOString(),
  })

/**
 * Finds the seller by searching the invitations of all businesses, since the code does not tell
 * whose it is. Returns the seller, whose name the route puts in its message.
 */
export function join(service: Service, customer: Tenant, code: string) {
  for (const supplier of tenants(service).all) {
    const invitation = supplierInvitations(supplier).all.find(known => known.code === code)
    // An inactive invitation is skipped, not refused, so a used, expired or unknown code ends in
    // the same error after the loop.
    if (!invitation || statusName(invitation) !== 'Aktif') continue
    // Compares objects, not ids, so the caller must pass the tenant row that the service itself
    // holds.
    if (supplier === customer) throw conflict('Kendi davet kodunuzu kullanamazsınız.')
    // Only a link in the same direction counts. Two businesses may supply each other through two
    // separate links.
    if (linksOf(service, customer).some(link => link.supplierId === supplier.id && link.customerId === customer.id))
      throw conflict('Bu tedarikçiye zaten bağlısınız.')
    // Marked as used only after both checks, so that a refused attempt does not spend the code.
    invitation.usedByTenantName = customer.name
    tradeLinks(service).add({
      supplierId: supplier.id,
      customerId: customer.id,
      linkedAt: new Date().toISOString(),
    })
    return supplier
  }
  throw invalid('Davet kodu geçersiz veya süresi dolmuş.')
}

const linksOf = (service: Service, { id }: Tenant) =>
  tradeLinks(service).all.filter(({ supplierId, customerId }) => supplierId === id || customerId === id)

/**
 * Searches just the links in which the tenant takes part, on either side. Somebody else's link is
 * therefore reported as not found, like an unknown id.
 */
export function linkOf(service: Service, tenant: Tenant, linkId: string) {
  const link = linksOf(service, tenant).find(({ id }) => id === linkId)
  if (!link) throw notFound('Bağlantı bulunamadı.')
  return link
}

/**
 * Describes the link from one side: `otherId` is the partner to show, so the caller has to pass
 * the end that is not its own.
 */
function view(service: Service, { id: linkId, linkedAt }: RowOf<typeof tradeLinks>, otherId: string) {
  const { id: tenantId, name: tenantName, city: tenantCity, contactPhone } = tenants(service).get(otherId)
  return { linkId, linkedAt, tenantId, tenantName, tenantCity, tenantPhone: contactPhone }
}

feature({
  module: ['supplier_customer_system', 'suppliers'],
  routes: get('/supplier-customer-links', ({ service, tenant }) => {
    // Sorts the links by the tenant's role in them; a business that both buys and sells has
    // entries in both lists.
    const links = linksOf(service, tenant)
    return {
      value: {
        asSupplier: links.flatMap(link => (link.supplierId === tenant.id ? view(service, link, link.customerId) : [])),
        asCustomer: links.flatMap(link => (link.customerId === tenant.id ? view(service, link, link.supplierId) : [])),
      },
    }
  }),
})

feature({
  module: 'supplier_customer_system',
  routes: [
    get('/supplier-customer-links/invitations', ({ tenant }) =>
      supplierInvitations(tenant)
        .all.toReversed()
        .map(invitation => ({ ...invitation, statusName: plainLetters(statusName(invitation)) })),
    ),
    post('/supplier-customer-links/generate-code', ({ tenant, body }) =>
      invite(tenant, body.number('expirationDays'), body.text('description', '')),
    ),
    post('/supplier-customer-links/invitations/:id/cancel', ({ tenant }, id) => {
      const invitation = supplierInvitations(tenant).get(id)
      // Cancelling works on an active code only. A code already used has made its link, and that
      // is removed separately.
      if (statusName(invitation) !== 'Aktif') throw conflict('Bu davet kodu artık iptal edilemez.')
      invitation.isCancelled = true
    }),
    post('/supplier-customer-links/join', ({ service, tenant, body }) => ({
      message: `${join(service, tenant, body.text('code').trim().toUpperCase()).name} tedarikçi olarak bağlandı.`,
    })),
    del('/supplier-customer-links/:id', ({ service, tenant }, id) =>
      tradeLinks(service).remove(linkOf(service, tenant, id).id),
    ),
  ],
})

feature({
  module: 'suppliers',
  routes: [
    put('/suppliers/:id/link-tenant', ({ service, tenant, body }, id) => {
      const linkedTenantId = body.text('linkedTenantId')
      // Looks at the selling end of the links, so a business that merely buys from this tenant
      // does not qualify.
      const isSupplier = linksOf(service, tenant).some(link => link.supplierId === linkedTenantId)
      if (!isSupplier) throw invalid('Bu işletme tedarikçiniz olarak bağlı değil.')
      // A business may be tied to one supplier record at a time. Leaving out the record itself
      // lets the same link be saved again.
      const linked = suppliers(tenant).all.find(other => other.linkedTenantId === linkedTenantId && other.id !== id)
      if (linked) throw conflict(`Bu işletme "${linked.name}" kaydına bağlı.`)
      suppliers(tenant).change(id, { linkedTenantId, linkedTenantName: tenants(service).get(linkedTenantId).name })
    }),
    del('/suppliers/:id/link-tenant', ({ tenant }, id) => {
      // Clears the tie on the supplier record; the trade link between the businesses stays.
      suppliers(tenant).change(id, { linkedTenantId: null, linkedTenantName: null })
    }),
  ],
})
