/*
 * Holds one WhatsApp account for each business and simulates connecting it to Meta.
 * `connectAccount` writes the connected state in one go, and `isConnected` tells the other
 * WhatsApp features whether messages can be sent. Any member with access to the module can read
 * the account, but the routes that connect or disconnect it are for the owner alone.
 */
import { WhatsAppConnectionStatus as Status, WhatsAppTokenType } from '@/services/enums/whatsapp'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import type { Tenant } from '../../people'
import { Refusal } from '../../refusal'
import { table } from '../../tables'

/** The access token that the business's Meta app would issue. */
export const DEMO_ACCESS_TOKEN = 'demo-erisim-anahtari'

/** Simulated faults of Meta, for all businesses. */
export const metaSwitches = table({ refusesSubscription: false })

const STATUS_NAMES = {
  [Status.Pending]: 'Bekliyor',
  [Status.Connected]: 'Bağlı',
  [Status.Disconnected]: 'Bağlı Değil',
  [Status.Error]: 'Hata',
}

const whatsAppAccounts = table({
  status: Status.Disconnected as Status,
  verifiedName: null as string | null,
  displayPhoneNumber: null as string | null,
  phoneNumberId: null as string | null,
  wabaId: null as string | null,
  qualityRating: null as string | null,
  messagingLimitTier: null as string | null,
  tokenType: WhatsAppTokenType.SystemUser,
  connectedAt: null as string | null,
  webhookSubscribed: false,
  lastErrorMessage: null as string | null,
})

/**
 * Looks at the status only: an account without a webhook subscription still counts as connected.
 */
export const isConnected = (tenant: Tenant) => whatsAppAccounts(tenant).single.status === Status.Connected

export const connectAccount = (tenant: Tenant, ids: { phoneNumberId: string; wabaId: string | null }) =>
  Object.assign(whatsAppAccounts(tenant).single, {
    ...ids,
    status: Status.Connected,
    verifiedName: tenant.name,
    displayPhoneNumber: tenant.contactPhone,
    qualityRating: 'GREEN',
    messagingLimitTier: 'TIER_1K',
    tokenType: WhatsAppTokenType.BusinessToken,
    connectedAt: new Date().toISOString(),
    webhookSubscribed: true,
    lastErrorMessage: null,
  })

/**
 * Checks the token before anything is stored, so a wrong one leaves the account as it was.
 */
function connectManually({ service, tenant, body }: Call) {
  const phoneNumberId = body.text('phoneNumberId')
  if (body.text('accessToken') !== DEMO_ACCESS_TOKEN)
    throw new Refusal(400, 'Meta bu bilgileri doğrulamadı.', 'WA_VERIFY_FAILED')
  const account = connectAccount(tenant, { phoneNumberId, wabaId: body.textOrNull('wabaId') })
  if (!metaSwitches(service).single.refusesSubscription) return
  // The account is already connected at this point and stays so: the request fails with 422, yet
  // the next read shows a connected account with `webhookSubscribed` false.
  account.webhookSubscribed = false
  throw new Refusal(422, 'Bildirim aboneliği kurulamadı.', 'WA_WEBHOOK_SUBSCRIBE_FAILED')
}

feature({
  module: 'whatsapp',
  routes: get('/whatsapp/account', ({ tenant }) => {
    // The row's id is left out, as a business has just this one account.
    const { id: _, ...account } = whatsAppAccounts(tenant).single
    return { ...account, isConnected: isConnected(tenant), statusName: STATUS_NAMES[account.status] }
  }),
})

feature({
  for: ['SalonOwner'],
  routes: [
    get('/whatsapp/signup-config', () => ({
      isConfigured: true,
      appId: '100000000000001',
      configurationId: '200000000000002',
      graphApiVersion: 'v21.0',
      redirectUri: null,
    })),
    post('/whatsapp/connect', () => {
      // The signup through Meta's own window can't be completed here, so this route refuses every
      // code; connecting works through the manual route.
      throw new Refusal(400, 'Yetkilendirme kodu doğrulanamadı.', 'WA_TOKEN_EXCHANGE_FAILED')
    }),
    post('/whatsapp/connect-manual', connectManually),
    post('/whatsapp/disconnect', ({ tenant }) => {
      // Puts all fields back to their defaults, among them the status `Disconnected`.
      whatsAppAccounts(tenant).clear()
    }),
  ],
})
