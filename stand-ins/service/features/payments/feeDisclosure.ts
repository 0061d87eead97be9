import { feature, get, post } from '../../feature'
import type { Tenant } from '../../people'
import { conflict } from '../../refusal'
import { table } from '../../tables'
import { platformSettings } from '../payouts/platformSettings'

const DISCLOSURE = {
  version: '2026-07',
  paragraphs: [
    'Online kartla alınan her ödemeden ödeme kuruluşunun işlem ücreti kesilir.',
    'Sipariş iptal edilirse tutar müşteriye otomatik iade edilir; işlem ücreti hakedişinizden düşülür.',
  ],
}

/** Which text of the fee disclosure a business has accepted, and when. */
export const feeAcceptances = table({ version: '', acceptedAt: '' })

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

/** Added to the settings of every channel that takes card payments. */
export function feeAckOf(tenant: Tenant) {
  const { accepted, acceptedAt } = disclosure(tenant)
  return { accepted, acceptedAt, currentVersion: DISCLOSURE.version, required: true }
}

/** Must be called before settings are stored: card payments may be on only when the business has accepted the fees. */
export function checkFees(tenant: Tenant, willBeOnline: boolean, version: unknown) {
  if (typeof version === 'string') accept(tenant, version)
  if (willBeOnline && !acceptanceOf(tenant))
    throw conflict('PayTR işlem ücreti bilgilendirmesi onaylanmalı.', 'MARKETPLACE_FEE_ACK_REQUIRED')
}

feature({
  routes: get('/marketplace-payout/fee-disclosure', ({ service, tenant }) => ({
    ...disclosure(tenant),
    rateText: platformSettings(service).single.feeDisclosureRateText,
  })),
})

feature({
  for: ['SalonOwner'],
  routes: post('/marketplace-payout/fee-disclosure/accept', ({ tenant, body }) => {
    accept(tenant, body.text('version'))
    return disclosure(tenant)
  }),
})
