import { HUB_PATH } from '@/utils/build'
import { fieldsOf, parseJson, textOf } from '@/utils/foreignData'
import { createListeners } from '@/utils/listeners'
import { readLocal } from '@/utils/localStore'

/** Where this computer finds the server: in the cloud, or in the business's own network. */
export interface ConnectionSettings {
  mode: 'cloud' | 'local'
  scheme: 'http' | 'https'
  host: string
  port: number
}

const STORAGE_KEY = 'connectionSettings'
export const CLOUD_SERVER_URL = (import.meta.env.VITE_SERVER_URL || 'https://service.korvanta.example').replace(
  /\/+$/,
  '',
)
export const CLOUD_SERVER_HOST = new URL(CLOUD_SERVER_URL).hostname

/** The cloud, unless another server was chosen. */
export function loadConnectionSettings(): ConnectionSettings {
  const { mode, scheme, host, port } = fieldsOf(parseJson(readLocal(STORAGE_KEY) ?? ''))
  return {
    mode: mode === 'local' ? 'local' : 'cloud',
    scheme: scheme === 'https' ? 'https' : 'http',
    host: textOf(host),
    port: typeof port === 'number' ? port : 5000,
  }
}

const changes = createListeners<void>('[connection] yeni sunucu adresine geçilemedi:')

/** For permanent connections to the server. Single requests use the new address by themselves. */
export const onConnectionChange = changes.add

export function saveConnectionSettings(settings: ConnectionSettings) {
  localStorage.setItem(STORAGE_KEY, JSON.stringify({ ...settings, host: settings.host.trim() }))
  changes.call()
}

/** The reason why settings can't be used, in the user's words. Undefined if they can. */
export function validateConnectionSettings({ mode, host, port }: ConnectionSettings): string | undefined {
  if (mode === 'cloud') return
  const name = host.trim()
  if (!name) return 'Sunucu adresini girin.'
  // A scheme, port or path in this field would send requests to another address than the user expects.
  if (!/^([\w-]+(\.[\w-]+)*|\[?[\da-f:.]*:[\da-f:.]*\]?)$/i.test(name) || !URL.canParse(`http://${inUrl(name)}`)) {
    return 'Sunucu adresi geçersiz. Yalnızca IP adresi ya da sunucu adı girin (örn. 192.168.1.50).'
  }
  if (!Number.isInteger(port) || port < 1 || port > 65535) return 'Port 1 ile 65535 arasında bir sayı olmalıdır.'
}

/** An IPv6 address stands in brackets. */
const inUrl = (host: string) => (host.includes(':') && !host.startsWith('[') ? `[${host}]` : host)

const serverUrl = ({ mode, scheme, host, port }: ConnectionSettings) =>
  mode === 'cloud' ? CLOUD_SERVER_URL : `${scheme}://${inUrl(host.trim())}:${port}`

export const buildApiBaseUrl = (settings: ConnectionSettings) => `${serverUrl(settings)}/api`

/** Read at every use, so that changed settings apply from the next request on. */
export const getApiBaseUrl = () => buildApiBaseUrl(loadConnectionSettings())
export const getHubUrl = () => `${serverUrl(loadConnectionSettings())}${HUB_PATH}`
export const getHealthUrl = (settings = loadConnectionSettings()) => `${serverUrl(settings)}/health`

/** The address at the time when the page loaded. Requests replace it by the current one. */
export const API_BASE_URL = getApiBaseUrl()

/** A stored file's path keeps its slashes. */
export const encodeFilePath = (storedPath: string) => storedPath.split('/').map(encodeURIComponent).join('/')

/** The URL at which a stored file can be seen without signing in. */
export const buildPublicFileUrl = (storedPath: string) =>
  `${getApiBaseUrl()}/files/public/preview/${encodeFilePath(storedPath)}`
