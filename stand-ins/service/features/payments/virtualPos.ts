/*
 * Keeps a tenant's settings for card payment providers and lists card transactions. Settings are
 * written through save, by the route and the seed alike, which holds one setting per provider. Two
 * field groups steer the data: one may be sent to the client, the other is stored but left out of
 * the answer. Reading and changing are registered as separate features, and changes are for the
 * salon owner.
 */
import { VirtualPosTransactionStatus as Status, VIRTUAL_POS_PROVIDERS } from '@/services/enums/payments'
import { daysAgo } from '../../days'
import { del, feature, get, post, put } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { table } from '../../tables'

/** Fields of a setting that the client gets. */
const PUBLIC = {
  provider: 0,
  merchantId: '',
  terminalId: '',
  use3DSecure: true,
  isTestMode: true,
  isEnabled: true,
  isDefault: false,
  supportedInstallments: '',
  minInstallmentAmount: 0,
}

/** Fields that the client never gets. It sends them empty unless the user has typed new values. */
const HIDDEN = {
  apiUsername: '',
  apiPassword: '',
  apiKey: '',
  secretKey: '',
  storeKey3D: '',
  posnetId: '',
  callbackSuccessUrl: '',
  callbackFailUrl: '',
  installmentCommissionRates: '',
}

/**
 * A new field must go into the right group: the settings route sends what is in PUBLIC, and save
 * gives HIDDEN fields a special meaning when they are empty.
 */
export const virtualPosSettings = table({ ...PUBLIC, ...HIDDEN })

/** Card payments as the providers report them. */
export const virtualPosTransactions = table({
  orderNumber: '',
  customerName: null as string | null,
  providerName: '',
  maskedCardNumber: null as string | null,
  cardHolderName: null as string | null,
  amount: 0,
  currency: 'TRY',
  installmentCount: 1,
  transactionDate: '',
  status: Status.Succeeded,
})

function save(tenant: Tenant, sent: unknown) {
  const table = virtualPosSettings(tenant)
  // The default flag is taken out of the draft, so saving a setting can't make it the default.
  // That is left to the first setting and to the set-default route.
  const { id, isDefault: _, ...draft } = table.draft(sent)
  if (!VIRTUAL_POS_PROVIDERS[draft.provider]) throw invalid('POS sağlayıcı geçersiz.')
  if (!draft.merchantId.trim()) throw invalid('Merchant ID zorunludur.')
  // Looks for the provider and not for the id, so a second save for the same provider changes the
  // known setting.
  const known = table.all.find(({ provider }) => provider === draft.provider)
  // The first setting of a tenant becomes the default, so that there is one from the start.
  if (!known) return table.add({ id, ...draft, isDefault: table.all.length === 0 })
  // An empty hidden field means unchanged, while other fields are taken as sent: an empty apiKey
  // keeps the stored key, but an empty terminalId clears the old one.
  const typed = Object.entries(draft).filter(([name, value]) => !(name in HIDDEN) || value !== '')
  return Object.assign(known, Object.fromEntries(typed))
}

feature({
  module: 'virtual_pos',
  routes: [
    get('/virtualpos/settings', ({ tenant }) =>
      virtualPosSettings(tenant).all.map(({ id, ...setting }) => ({
        id,
        providerName: VIRTUAL_POS_PROVIDERS[setting.provider],
        ...Object.fromEntries(Object.entries(setting).filter(([name]) => name in PUBLIC)),
      })),
    ),
    get('/virtualpos/transactions', ({ tenant, query }) =>
      pageOf(selectRows(virtualPosTransactions(tenant).all, query, { date: 'transactionDate' }), query),
    ),
  ],
  // The order matters: in an empty table, the first setting saved becomes the default. The second
  // one is disabled and shows that state.
  seed({ restaurant, salon }) {
    for (const tenant of [restaurant, salon]) {
      save(tenant, { provider: 12, merchantId: '418820', isTestMode: false, supportedInstallments: '2,3,6' })
      save(tenant, { provider: 4, merchantId: '100200300', terminalId: '10020030', isEnabled: false })
      seedTransactions(tenant)
    }
  },
})

feature({
  for: ['SalonOwner'],
  routes: [
    post('/virtualpos/settings', ({ tenant, body }) => {
      save(tenant, body.raw)
    }),
    put('/virtualpos/settings/:id/set-default', ({ tenant }, id) => {
      const chosen = virtualPosSettings(tenant).get(id)
      if (!chosen.isEnabled) throw conflict('Pasif bir POS varsayılan yapılamaz.')
      // Sets the flag on the chosen setting and clears it on the others in one pass, so exactly
      // one default remains.
      for (const setting of virtualPosSettings(tenant).all) setting.isDefault = setting === chosen
    }),
    del('/virtualpos/settings/:id', ({ tenant }, id) => virtualPosSettings(tenant).remove(id)),
  ],
})

const PAYERS = ['Aslıhan Toprak', 'Melike Sönmez', 'Figen Atasoy', 'Handan Özgür', 'Nuray Bilgin', 'Rana Soylu']

/** Three transactions in every state, so that there is more than one page. */
function seedTransactions(tenant: Tenant) {
  // A numeric enum also lists its names as keys. Number turns those into NaN, and the filter keeps
  // the state values.
  const states = Object.keys(Status).map(Number).filter(Number.isInteger)
  // The states repeat in turn: with 4 states there are 12 rows, and index 5 gets the second state.
  // Higher indexes are more recent, as fewer days are subtracted.
  for (let index = 0; index < states.length * 3; index++) {
    const payer = PAYERS[index % PAYERS.length] ?? ''
    virtualPosTransactions(tenant).add({
      orderNumber: `ODM-${String(24_100 + index)}`,
      customerName: payer,
      providerName: 'PayTR',
      maskedCardNumber: `4355 08** **** ${4300 + index * 17}`,
      cardHolderName: payer.toLocaleUpperCase('tr'),
      amount: 450 + index * 137.5,
      transactionDate: daysAgo(40 - index),
      status: states[index % states.length],
      ...(index === 17 && { installmentCount: 6 }),
      ...(index === 9 && { currency: 'EUR', amount: 85 }),
    })
  }
}
