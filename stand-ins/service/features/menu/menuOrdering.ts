import type { Call } from '../../call'
import { feature, get, post, put } from '../../feature'
import type { Tenant } from '../../people'
import { conflict, invalid, Refusal } from '../../refusal'
import { table } from '../../tables'

/** How guests order from the menu in the web. */
const menuOrdering = table({
  enabled: true,
  deliveryEnabled: true,
  pickupEnabled: true,
  tableEnabled: false,
  tableRequiresLogin: true,
  chatEnabled: true,
  respectWorkingHours: true,
  minAmount: null as number | null,
  deliveryFee: null as number | null,
  paymentMethods: ['cash', 'card_on_delivery'],
  cooldownSeconds: 0,
  maxOpenOrders: 0,
  dulmaroListed: false,
  dulmaroCuisines: [] as string[],
})

const CUISINES = Object.entries({
  kebap: 'Kebap',
  pide: 'Pide & Lahmacun',
  ev_yemekleri: 'Ev Yemekleri',
  corba: 'Çorba',
  burger: 'Burger',
  tatli: 'Tatlı',
  kahvalti: 'Kahvaltı',
}).map(([key, label]) => ({ key, label }))

const DISCLOSURE = {
  version: '2026-07',
  paragraphs: [
    'Online kartla alınan her ödemeden ödeme kuruluşunun işlem ücreti kesilir.',
    'Sipariş iptal edilirse tutar müşteriye otomatik iade edilir; işlem ücreti hakedişinizden düşülür.',
  ],
  rateText: '%2,49 + 0,25 ₺',
}

/** Which text of the fee disclosure a business has accepted, and when. */
const feeAcceptances = table({ version: '', acceptedAt: '' })

const acceptanceOf = (tenant: Tenant) =>
  feeAcceptances(tenant).all.find(({ version }) => version === DISCLOSURE.version)

function accept(tenant: Tenant, version: string) {
  if (version !== DISCLOSURE.version)
    throw conflict('Bilgilendirme metni güncellendi.', 'FEE_DISCLOSURE_VERSION_MISMATCH')
  if (!acceptanceOf(tenant)) feeAcceptances(tenant).add({ version, acceptedAt: new Date().toISOString() })
}

const disclosure = (tenant: Tenant) => {
  const acceptance = acceptanceOf(tenant)
  return { ...DISCLOSURE, accepted: Boolean(acceptance), acceptedAt: acceptance?.acceptedAt ?? null }
}

function answer(tenant: Tenant) {
  const { id: _, ...settings } = menuOrdering(tenant).single
  const { accepted, acceptedAt } = disclosure(tenant)
  return {
    ...settings,
    availablePaymentMethods: ['cash', 'card_on_delivery', 'online'],
    payTRConfigured: false,
    availableCuisines: CUISINES,
    dulmaroUrl: `https://dulmaro.test/${tenant.slug}`,
    marketplaceFeeAck: { accepted, acceptedAt, currentVersion: DISCLOSURE.version, required: true },
  }
}

function update({ tenant, body }: Call) {
  const {
    acceptMarketplaceFeeDisclosureVersion: version,
    clearMinAmount,
    clearDeliveryFee,
    ...patch
  } = {
    ...(body.raw as Record<string, unknown>),
  }
  const settings = menuOrdering(tenant).single
  const next = { ...settings, ...patch }
  if (next.paymentMethods.length === 0) throw invalid('En az bir ödeme yöntemi seçilmelidir.')
  if (typeof version === 'string') accept(tenant, version)
  if (next.enabled && next.paymentMethods.includes('online') && !acceptanceOf(tenant))
    throw new Refusal(409, 'PayTR işlem ücreti bilgilendirmesi onaylanmalı.', 'MARKETPLACE_FEE_ACK_REQUIRED')
  Object.assign(settings, patch, clearMinAmount && { minAmount: null }, clearDeliveryFee && { deliveryFee: null })
  return answer(tenant)
}

feature({
  module: ['courier', 'resto_menu', 'qr-menu'],
  routes: [
    get('/settings/menu-ordering', ({ tenant }) => answer(tenant)),
    get('/marketplace-payout/fee-disclosure', ({ tenant }) => disclosure(tenant)),
  ],
})

feature({
  for: ['SalonOwner'],
  routes: [
    put('/settings/menu-ordering', update),
    post('/marketplace-payout/fee-disclosure/accept', ({ tenant, body }) => {
      accept(tenant, body.text('version'))
      return disclosure(tenant)
    }),
  ],
})
