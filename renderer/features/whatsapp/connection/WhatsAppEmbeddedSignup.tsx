/*
 * Connects a number through Meta's own login window. The server's configuration is fetched first,
 * and without a complete one a notice points to the manual way. Otherwise a click loads the Meta
 * SDK, opens the login and receives a code, which the server then gets to make the connection.
 * Nothing is sent or reported once the user has left the page.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { Link, TriangleAlert } from 'lucide-react'
import { useEffect, useRef } from 'react'
import toast from 'react-hot-toast'
import { type WhatsAppSignupConfig, whatsAppApi } from '@/services/api/whatsApp'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { loadMetaSdk, signUpAtMeta } from './metaSdk'
import { useConnect } from './useConnect'

/**
 * Used when the configuration has no version or an empty one. The version in use is also shown
 * under the button.
 */
const DEFAULT_GRAPH_API_VERSION = 'v21.0'

const signupConfigQuery = () =>
  queryOptions({
    queryKey: ['whatsapp-signup-config'],
    queryFn: () => whatsAppApi.getSignupConfig(),
    meta: { shows: ['settings'] },
  })

/** Connects a number in Meta's own window, through the platform's app. */
export function WhatsAppEmbeddedSignup({ onConnected }: { onConnected: () => void }) {
  const { data: config, isLoading } = useQuery(signupConfigQuery())
  if (isLoading) return <p className="text-muted">Yapılandırma kontrol ediliyor...</p>
  // Anything but an explicit true ends here, including an absent configuration, so Signup can rely
  // on having one.
  if (config?.isConfigured !== true) return <NotConfigured />
  return <Signup config={config} onConnected={onConnected} />
}

function Signup({ config, onConnected }: { config: WhatsAppSignupConfig; onConnected: () => void }) {
  // An absent redirectUri becomes null, so the request carries the field either way.
  const { appId, configurationId, redirectUri = null } = config
  const version = config.graphApiVersion || DEFAULT_GRAPH_API_VERSION
  const connect = useConnect(whatsAppApi.connect, onConnected)
  // Covers the time in Meta's window, while connect.isPending covers the server's part after it.
  // The button is busy during both.
  const signup = useSingleFlight()
  // A ref, because signUp reads it after its awaits: a state value would still be the one from the
  // render in which the click happened.
  const isShown = useRef(false)
  useEffect(() => {
    // Set here and not only as the initial value: in development StrictMode runs the cleanup and
    // the effect once more, which would otherwise leave it false.
    isShown.current = true
    return () => {
      isShown.current = false
    }
  }, [])

  const signUp = async (app: string) => {
    try {
      const code = await signUpAtMeta(await loadMetaSdk({ appId: app, version }), configurationId)
      // A user who has left the page meanwhile no longer wants to connect.
      if (!isShown.current) return
      // A login that was closed or refused brings no code, and then there is nothing to send.
      if (code) connect.run({ code, redirectUri })
      else toast.error('Meta bağlantı akışı tamamlanmadı. Lütfen tekrar deneyin.')
    } catch (error) {
      // This is false for a thrown value that isn't an Error and '' for an Error without a
      // message; the fallback text covers both.
      const text = error instanceof Error && error.message
      if (isShown.current) toast.error(text || 'Meta SDK başlatılamadı')
    }
  }

  return (
    <div className="space-y-4">
      <p>
        Meta'nın güvenli bağlantı akışı ile WhatsApp Business numaranızı birkaç adımda bağlayabilirsiniz. Açılan
        pencerede Meta hesabınıza giriş yapıp işletme numaranızı seçmeniz yeterlidir.
      </p>
      <ul className="list-disc space-y-1 pl-5 text-muted">
        <li>Erişim anahtarınız sunucuda şifreli saklanır, panele hiçbir zaman gönderilmez.</li>
        <li>Bir telefon numarası aynı anda yalnızca tek bir işletmeye bağlanabilir.</li>
        <li>Bağlantı sonrası gelen mesajlar otomatik olarak Gelen Kutusu'na düşer.</li>
      </ul>
      <Button
        icon={Link}
        busy={connect.isPending ? 'Bağlanıyor...' : signup.busy && 'Meta ile Bağlan'}
        onClick={() => appId && signup.run(() => signUp(appId))}
      >
        Meta ile Bağlan
      </Button>
      <p className="text-faint text-sm">Graph API sürümü: {version}</p>
    </div>
  )
}

/**
 * Names the other tab by its label, so a renamed tab needs a change here too.
 */
const NotConfigured = () => (
  <Notice tone="amber">
    <p className="flex items-center gap-2 font-semibold">
      <TriangleAlert size={18} aria-hidden /> Yönetici yapılandırması eksik
    </p>
    <p>
      Hızlı bağlantı (Meta Embedded Signup) için gerekli uygulama bilgileri sistem tarafında henüz tanımlanmamış.
      Şimdilik "Kendi Uygulamamla Bağlan" sekmesinden kendi Meta uygulamanızın bilgileriyle bağlanabilirsiniz.
    </p>
  </Notice>
)
