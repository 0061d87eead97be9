import { isRecord } from '@/utils/foreignData'

// Loads Meta's own script, which signs a business up in a separate window. This page's content policy blocks foreign
// scripts, because they would run beside the session's tokens. Where it applies, loading fails and the user is told so.

const SCRIPT_ID = 'facebook-jssdk'
const SCRIPT_ADDRESS = 'https://connect.facebook.net/en_US/sdk.js'
const POLL_MS = 250
const LOAD_TIMEOUT_MS = 15_000

interface SdkOptions {
  appId: string
  version: string
}

export interface MetaSdk {
  init: (options: SdkOptions & { cookie: boolean; xfbml: boolean }) => void
  login: (done: (answer: unknown) => void, options: object) => void
}

declare global {
  interface Window {
    FB?: MetaSdk
    /** Called by the script once it has loaded. */
    fbAsyncInit?: () => void
  }
}

/** The script's object, ready for use. It rejects with a text for the user. */
export function loadMetaSdk(options: SdkOptions): Promise<MetaSdk> {
  if (window.FB) return Promise.resolve(window.FB)
  const init = (sdk: MetaSdk) => sdk.init({ ...options, cookie: true, xfbml: false })
  let poll: ReturnType<typeof setInterval> | undefined
  const loading = new Promise<MetaSdk>((resolve, reject) => {
    const fail = (text: string) => reject(new Error(text))
    if (!document.getElementById(SCRIPT_ID)) {
      const script = Object.assign(document.createElement('script'), {
        id: SCRIPT_ID,
        src: SCRIPT_ADDRESS,
        async: true,
        defer: true,
        crossOrigin: 'anonymous',
      })
      script.onerror = () => {
        // Otherwise the next try would wait for a script that never comes.
        script.remove()
        fail('Meta SDK yüklenemedi — internet bağlantınızı kontrol edin.')
      }
      document.body.append(script)
    }
    window.fbAsyncInit = () => {
      if (!window.FB) return fail('Meta SDK başlatılamadı.')
      init(window.FB)
      resolve(window.FB)
    }
    const startedAt = Date.now()
    poll = setInterval(() => {
      if (window.FB) {
        try {
          init(window.FB)
        } catch {}
        resolve(window.FB)
      } else if (Date.now() - startedAt >= LOAD_TIMEOUT_MS) fail('Meta SDK zaman aşımına uğradı.')
    }, POLL_MS)
  })
  return loading.finally(() => clearInterval(poll))
}

/** Meta's window, where the user signs in and chooses a number. Resolves to a one-time code, if they got that far. */
export const signUpAtMeta = (sdk: MetaSdk, configurationId: string | null | undefined) =>
  new Promise<string | undefined>(resolve =>
    sdk.login(
      answer => {
        const signedIn = isRecord(answer) && isRecord(answer.authResponse) ? answer.authResponse : {}
        resolve(typeof signedIn.code === 'string' && signedIn.code ? signedIn.code : undefined)
      },
      {
        ...(configurationId && { config_id: configurationId }),
        response_type: 'code',
        override_default_response_type: true,
        extras: { setup: {}, featureType: '', sessionInfoVersion: '3' },
      },
    ),
  )
