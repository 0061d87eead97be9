import { normalizePhone } from '@/utils/phones'
import { feature, get, post, put } from '../../feature'
import { overlay, table } from '../../tables'
import { tenantInCharge } from './tenants'

/** The platform's, which hold for every business without its own. */
const DEFAULT_LIMITS = { dailySmsLimit: 250, campaignWeeklyLimit: 1000, campaignMaxPerSend: 500 }
const ownLimits = table(DEFAULT_LIMITS)

const PASSWORD_MASK = '*'.repeat(8)

const smsProviders = table({
  useCustomSmsProvider: false,
  provider: 'Netgsm',
  userCode: '',
  password: '',
  msgHeader: '',
  baseUrl: 'https://api.netgsm.com.tr',
  isEnabled: true,
  timeoutSeconds: 30,
  lastTestedAt: null as string | null,
  lastTestSuccess: null as boolean | null,
  lastTestError: null as string | null,
})

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/tenants/:id/sms-limits', (call, id) => {
      const [own] = ownLimits(tenantInCharge(call, id)).all
      return { value: { ...DEFAULT_LIMITS, ...own, isOverride: own !== undefined } }
    }),
    put('/tenants/:id/sms-limits', (call, id) => {
      overlay(ownLimits(tenantInCharge(call, id)).single, DEFAULT_LIMITS, call.body.raw)
    }),
    get('/tenants/:id/sms-config', (call, id) => {
      const { id: _, ...settings } = smsProviders(tenantInCharge(call, id)).single
      return { value: { ...settings, password: settings.password && PASSWORD_MASK } }
    }),
    put('/tenants/:id/sms-config', (call, id) => {
      const providers = smsProviders(tenantInCharge(call, id))
      const { password, lastTestedAt, lastTestSuccess, lastTestError } = providers.single
      overlay(providers.single, providers.blank, call.body.raw)
      Object.assign(providers.single, { lastTestedAt, lastTestSuccess, lastTestError })
      if (providers.single.password === PASSWORD_MASK) providers.single.password = password
    }),
    post('/tenants/:id/sms-config/test', (call, id) => {
      const settings = smsProviders(tenantInCharge(call, id)).single
      const errorMessage = !settings.msgHeader
        ? 'Mesaj başlığı tanımlı değil'
        : normalizePhone(call.body.text('testPhone'))
          ? null
          : 'Telefon numarası geçersiz'
      Object.assign(settings, {
        lastTestedAt: new Date().toISOString(),
        lastTestSuccess: errorMessage === null,
        lastTestError: errorMessage,
      })
      return { value: { isSuccess: errorMessage === null, errorMessage } }
    }),
  ],
})
