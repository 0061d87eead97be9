/*
 * Decides whether a user's calls can go through the exchange, stands in for the exchange when one
 * is placed, and lets administrators change and test its settings. The settings are a single
 * record per service, so a change applies to the next call of every agent.
 */
import { feature, get, post, put } from '../../feature'
import type { User } from '../../people'
import { noteTest, storeAccount } from '../../providerAccounts'
import type { Service } from '../../service'
import { smsAccounts } from '../outreach/providers'
import { exchange, extensionOf, isAdmin, refusal } from './records'

function hasCredentials(service: Service) {
  const { useSmsCredentials, username, password } = exchange(service).single
  return useSmsCredentials ? hasSmsCredentials(service) : username !== '' && password !== ''
}

function hasSmsCredentials(service: Service) {
  const { userCode, password } = smsAccounts(service).single
  return userCode !== '' && password !== ''
}

/** Why the exchange can't place any calls; null when it can. */
function whyClosed(service: Service): string | null {
  // The first obstacle found is the one reported: a disabled exchange without a trunk gives
  // NETSANTRAL_DISABLED.
  const { isEnabled, trunk } = exchange(service).single
  if (!isEnabled) return 'NETSANTRAL_DISABLED'
  if (!trunk) return 'NETSANTRAL_TRUNK_MISSING'
  return hasCredentials(service) ? null : 'NETSANTRAL_CREDENTIALS_MISSING'
}

/** Makes the exchange refuse the next call. */
export function exchangeFails(service: Service) {
  exchange(service).single.failsNext = true
}

/** How a user's calls are placed. */
export function lineOf(service: Service, user: User) {
  const extension = extensionOf(service, user.id)
  // An agent without an extension learns of it only once the exchange itself is ready. For an
  // administrator the settings don't matter.
  const reason = isAdmin(user) ? 'NOT_AN_AGENT' : (whyClosed(service) ?? (extension ? null : 'AGENT_NO_EXTENSION'))
  return {
    extension,
    reason,
    /** Rings the extension. Returns the exchange's error, or null. */
    dial() {
      const { single } = exchange(service)
      const fails = single.failsNext
      // Reset on every call, so a planned failure hits one call and the next goes through.
      single.failsNext = false
      return fails ? 'Dahili numara kayıtlı değil.' : null
    },
  }
}

function settingsOf(service: Service) {
  // The password never leaves the service; the client learns only whether there is one.
  // `failsNext` is dropped because it isn't a setting.
  const { failsNext, password, ...shown } = exchange(service).single
  return {
    ...shown,
    password: '',
    hasPassword: password !== '',
    smsCredentialsAvailable: hasSmsCredentials(service),
    originateUsesPlainHttp: !shown.originateBaseUrl?.startsWith('https:'),
  }
}

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/config/netsantral', ({ service }) => settingsOf(service)),
    put('/admin/config/netsantral', ({ service, body }) => {
      const addresses = [body.textOrNull('originateBaseUrl'), body.textOrNull('reportBaseUrl')]
      // Accepts the domain or a subdomain with an optional port and closing slash. An address with
      // a path is refused, an empty one passes.
      if (addresses.some(address => address && !/^https?:\/\/([\w-]+\.)*netgsm\.com\.tr(:\d+)?\/?$/.test(address)))
        throw refusal(400, 'VALIDATION_ERROR', 'Yalnızca netgsm.com.tr altındaki kök adresler kabul edilir.')
      storeAccount(exchange(service), 'password', body.raw)
    }),
    post('/admin/config/netsantral/test', ({ service }) => {
      const { single } = exchange(service)
      const fault = hasCredentials(service) ? null : 'Kullanıcı adı veya şifre tanımlı değil.'
      // A missing trunk gives a warning only, so the test can succeed while calls still fall back
      // to links.
      const warning = single.trunk ? null : 'Santral numarası (trunk) tanımlı değil.'
      return { ...noteTest(single, fault).value, errorCode: fault && 'CREDENTIALS_MISSING', warning }
    }),
  ],
})
