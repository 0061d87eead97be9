/*
 * Lets administrators set the SMS limits and the provider account of a business. The platform's
 * limits apply until the business has a row of its own, and the account's password goes through
 * shared helpers both when shown and when stored. Testing an account goes by its stored header and
 * the phone number given.
 */
import { normalizePhone } from '@/utils/phones'
import { feature, get, post, put } from '../../feature'
import { NO_TEST_YET, noteTest, storeAccount, viewAccount } from '../../providerAccounts'
import { overlay, table } from '../../tables'
import { tenantInCharge } from './tenants'

/** The platform's limits, for businesses without limits of their own. */
const DEFAULT_LIMITS = { dailySmsLimit: 250, campaignWeeklyLimit: 1000, campaignMaxPerSend: 500 }
const ownLimits = table(DEFAULT_LIMITS)

const smsProviders = table({
  useCustomSmsProvider: false,
  provider: 'Netgsm',
  userCode: '',
  password: '',
  msgHeader: '',
  baseUrl: 'https://api.netgsm.com.tr',
  isEnabled: true,
  timeoutSeconds: 30,
  ...NO_TEST_YET,
})

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/tenants/:id/sms-limits', (call, id) => {
      // No row means no override: such a business gets 250, 1000 and 500 with isOverride false.
      // Own values are spread last and so win.
      const [own] = ownLimits(tenantInCharge(call, id)).all
      return { value: { ...DEFAULT_LIMITS, ...own, isOverride: own !== undefined } }
    }),
    put('/tenants/:id/sms-limits', (call, id) => {
      overlay(ownLimits(tenantInCharge(call, id)).single, DEFAULT_LIMITS, call.body.raw)
    }),
    get('/tenants/:id/sms-config', (call, id) => ({
      value: viewAccount(smsProviders(tenantInCharge(call, id)).single, 'password'),
    })),
    put('/tenants/:id/sms-config', (call, id) =>
      storeAccount(smsProviders(tenantInCharge(call, id)), 'password', call.body.raw),
    ),
    post('/tenants/:id/sms-config/test', (call, id) => {
      const settings = smsProviders(tenantInCharge(call, id)).single
      const invalidPhone = normalizePhone(call.body.text('testPhone')) ? null : 'Telefon numarası geçersiz'
      // The header is judged first, so without one the answer names the header even if the number
      // is invalid too. Null means that neither is at fault.
      return noteTest(settings, settings.msgHeader ? invalidPhone : 'Mesaj başlığı tanımlı değil')
    }),
  ],
})
