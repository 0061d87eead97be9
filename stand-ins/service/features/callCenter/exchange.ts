import { feature, get, post, put } from '../../feature'
import type { User } from '../../people'
import type { Service } from '../../service'
import { exchange, extensionOf, isAdmin, refusal } from './records'

/** Sent in place of a password, it keeps the stored one. */
const PASSWORD_MASK = '********'

/** Why the exchange can't place anybody's calls; null when it can. */
function whyClosed(service: Service): string | null {
  const { isEnabled, trunk, username, password } = exchange(service).single
  if (!isEnabled) return 'NETSANTRAL_DISABLED'
  if (!trunk) return 'NETSANTRAL_TRUNK_MISSING'
  return username && password ? null : 'NETSANTRAL_CREDENTIALS_MISSING'
}

/** Outside the program: the exchange refuses the next call. */
export function exchangeFails(service: Service) {
  exchange(service).single.failsNext = true
}

/** How a user's calls are placed. */
export function lineOf(service: Service, user: User) {
  const extension = extensionOf(service, user.id)
  const reason = isAdmin(user) ? 'NOT_AN_AGENT' : (whyClosed(service) ?? (extension ? null : 'AGENT_NO_EXTENSION'))
  return {
    extension,
    reason,
    /** Rings the extension. Answers what the exchange has against it. */
    dial() {
      const { single } = exchange(service)
      const fails = single.failsNext
      single.failsNext = false
      return fails ? 'Dahili numara kayıtlı değil.' : null
    },
  }
}

function settingsOf(service: Service) {
  const { failsNext, password, ...shown } = exchange(service).single
  return {
    ...shown,
    password: '',
    hasPassword: password !== '',
    smsCredentialsAvailable: false,
    originateUsesPlainHttp: !shown.originateBaseUrl?.startsWith('https:'),
  }
}

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/config/netsantral', ({ service }) => settingsOf(service)),
    put('/admin/config/netsantral', ({ service, body }) => {
      const { single } = exchange(service)
      const password = body.text('password', '')
      const addresses = [body.textOrNull('originateBaseUrl'), body.textOrNull('reportBaseUrl')]
      if (addresses.some(address => address && !/^https?:\/\/([\w-]+\.)*netgsm\.com\.tr(:\d+)?\/?$/.test(address)))
        throw refusal(400, 'VALIDATION_ERROR', 'Yalnızca netgsm.com.tr altındaki kök adresler kabul edilir.')
      Object.assign(single, {
        isEnabled: body.flag('isEnabled'),
        cdrSyncEnabled: body.flag('cdrSyncEnabled'),
        useSmsCredentials: body.flag('useSmsCredentials'),
        username: body.text('username', ''),
        password: password === PASSWORD_MASK ? single.password : password,
        trunk: body.text('trunk', ''),
        originateBaseUrl: addresses[0],
        reportBaseUrl: addresses[1],
        ringTimeoutSeconds: body.number('ringTimeoutSeconds'),
        originateOrder: body.number('originateOrder'),
        timeoutSeconds: body.number('timeoutSeconds'),
      })
    }),
    post('/admin/config/netsantral/test', ({ service }) => {
      const { single } = exchange(service)
      const isSuccess = single.username !== '' && single.password !== ''
      const errorMessage = isSuccess ? null : 'Kullanıcı adı veya şifre tanımlı değil.'
      Object.assign(single, {
        lastTestedAt: new Date().toISOString(),
        lastTestSuccess: isSuccess,
        lastTestError: errorMessage,
      })
      const warning = isSuccess && !single.trunk ? 'Santral numarası (trunk) tanımlı değil.' : null
      return { isSuccess, errorMessage, errorCode: isSuccess ? null : 'CREDENTIALS_MISSING', warning }
    }),
  ],
})
