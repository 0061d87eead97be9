/*
 * Judges the address of a server in two independent ways. `connectionWarnings` looks only at the
 * text of the settings and sends nothing, while `probeServerHealth` asks the server itself and
 * measures the time. A failed request becomes a result with a message for the user, not an
 * exception.
 */
import { isWebPage } from '@/utils/foreignData'
import { type ConnectionSettings, getHealthUrl, loadConnectionSettings } from './connection'

interface ConnectionWarning {
  /** The user must accept the warning before the settings can be saved. */
  requiresAck: boolean
  message: string
}

/** Requests to this computer itself pass no network. */
const isPlainHttpExemptHost = (host: string) => /^(localhost|127(\.\d+){3}|\[?::1\]?)$/i.test(host)

const PRIVATE_ADDRESS =
  /^(10(\.\d+){3}|192\.168(\.\d+){2}|172\.(1[6-9]|2\d|3[01])(\.\d+){2}|169\.254(\.\d+){2}|\[?f[cde][\da-f]{2}:.*)$/i
/** A bare computer name, or one under an ending that no public address has. */
const PRIVATE_NAME = /^[a-z\d-]*[a-z][a-z\d-]*(\.(local|lan|home|internal|home\.arpa))?$/i

const looksLikePrivateLanHost = (host: string) =>
  isPlainHttpExemptHost(host) || PRIVATE_ADDRESS.test(host) || PRIVATE_NAME.test(host)

export function connectionWarnings({ mode, scheme, host }: ConnectionSettings): ConnectionWarning[] {
  const name = host.trim()
  if (mode === 'cloud' || !name) return []
  const warnings: ConnectionWarning[] = []
  if (scheme === 'http' && !isPlainHttpExemptHost(name)) {
    const message = 'Oturum anahtarınız şifrelenmemiş olarak gönderilecek; sadece güvendiğiniz yerel ağda kullanın.'
    warnings.push({ requiresAck: true, message })
  }
  if (!looksLikePrivateLanHost(name)) {
    const message =
      'Girdiğiniz adres özel bir yerel ağ (LAN) adresi gibi görünmüyor. Yalnızca kendi güvendiğiniz sunucuya bağlandığınızdan emin olun.'
    warnings.push({ requiresAck: false, message })
  }
  return warnings
}

export type HealthProbeResult = { latencyMs: number } & ({ ok: true } | { ok: false; error: string })

/** Checks whether a server answers at an address. */
export async function probeServerHealth(
  settings = loadConnectionSettings(),
  timeoutMs = 8000,
): Promise<HealthProbeResult> {
  // The time also runs while the body is read, since one signal covers the whole exchange.
  const signal = AbortSignal.timeout(timeoutMs)
  const start = performance.now()
  const latencyMs = () => Math.round(performance.now() - start)
  try {
    const answer = await fetch(getHealthUrl(settings), { cache: 'no-store', signal })
    if (!answer.ok) return { ok: false, latencyMs: latencyMs(), error: `Sunucu ${answer.status} döndü.` }
    // A network's sign-in page may come with status 200. The throw gives it the same message as a
    // server that can't be reached.
    if (isWebPage(await answer.text())) throw new Error('A web page answered')
    return { ok: true, latencyMs: latencyMs() }
  } catch {
    // Nothing but the timeout aborts this signal, so it tells a slow server from a failed request.
    const error = signal.aborted
      ? `Zaman aşımı (${timeoutMs} ms içinde yanıt yok).`
      : 'Sunucuya ulaşılamadı. Adres ve port doğru mu, sunucu çalışıyor mu kontrol edin.'
    return { ok: false, latencyMs: latencyMs(), error }
  }
}
