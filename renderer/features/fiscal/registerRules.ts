import {
  type AdapterStatus,
  CONNECTION_KINDS,
  type ConnectionKind,
  type FiscalBrandDefinition,
  type FiscalDeviceStatus,
  type FiscalRegisterSetting,
  fiscalBrand,
  INTEGRATION_MODE,
} from '@bridge/fiscal'
import type { FiscalRegister, FiscalRegisterInput } from '@/services/api/fiscalRegisters'
import type { BadgeTone } from '@/ui/ToneBadge'

/** Brands that are offered until the host has sent its own list. */
export const FISCAL_DEVICE_CATALOG: readonly FiscalBrandDefinition[] = [
  fiscalBrand('simulator', 'Sanal Yazar Kasa (Test)', {
    protocolFamily: 'SIMULATOR',
    supportedConnections: ['network'],
    defaultPort: 4000,
    adapterStatus: 'IMPLEMENTED',
  }),
  fiscalBrand('hugin', 'Hugin'),
  fiscalBrand('ingenico', 'Ingenico'),
  fiscalBrand('profilo', 'Profilo'),
  fiscalBrand('olivetti', 'Olivetti'),
  fiscalBrand('other', 'Diğer / Listede Yok', { protocolFamily: 'UNKNOWN' }),
]

export const FISCAL_ADAPTER_STATUS_LABELS: Record<AdapterStatus, string> = {
  IMPLEMENTED: 'Entegre (Hazır)',
  PENDING_SDK: 'SDK Bekleniyor',
  MANUAL_ONLY: 'Manuel',
}

export const FISCAL_ADAPTER_STATUS_BADGES: Record<AdapterStatus, [tone: BadgeTone, label: string]> = {
  IMPLEMENTED: ['green', '✓ Destekleniyor'],
  PENDING_SDK: ['amber', '⏳ Yakında'],
  MANUAL_ONLY: ['gray', 'Manuel'],
}

const FISCAL_CONNECTION_LABELS: Record<ConnectionKind, string> = { network: 'Ag', usb: 'USB', serial: 'Seri Port' }
const SUPPORTED_CONNECTION_LABELS: Record<ConnectionKind, string> = { network: 'Ağ', usb: 'USB', serial: 'Seri' }

export const connectionOf = ({ connectionType }: { connectionType: number | string }) =>
  CONNECTION_KINDS[Number(connectionType)]

export function connectionLabel(register: FiscalRegister) {
  const connection = connectionOf(register)
  return connection ? FISCAL_CONNECTION_LABELS[connection] : 'Bilinmiyor'
}

export const isIntegrated = ({ integrationMode }: { integrationMode?: number | string }) =>
  Number(integrationMode) === INTEGRATION_MODE.integrated

export const FISCAL_MODE_HINTS = {
  manual:
    'Yazilim cihaza komut gondermez; karti cihazda kendiniz okutursunuz. Yasal belge sistemin kestigi e-faturadir.',
  integrated: 'Yazilim odeme/fis komutunu dogrudan cihaza gonderir (cihazin ag/SDK destegi gerekir).',
}

const isSame = (one: string, other: string) => one.toLowerCase() === other.toLowerCase()

/** A record names its brand by key or by display name. */
export const brandOf = ({ brand }: { brand: string }, brands: readonly FiscalBrandDefinition[]) =>
  brands.find(({ key, displayName }) => isSame(key, brand) || isSame(displayName, brand))

export function addressOf(register: FiscalRegister) {
  const { ipAddress, port, serialPort, baudRate } = register
  const connection = connectionOf(register)
  if (connection === 'network' && ipAddress) return `${ipAddress}:${port}`
  if (connection === 'usb') return 'USB'
  if (connection === 'serial' && serialPort) return `${serialPort} (${baudRate})`
  return '-'
}

/** Values as the form's fields hold them: choices are texts here, even if the server takes numbers. */
export interface RegisterForm {
  name: string
  brand: string
  model: string
  connectionType: string
  integrationMode: string
  ipAddress: string
  port: string
  serialPort: string
  baudRate: string
  deviceSerial: string
  isEnabled: boolean
  isDefault: boolean
}

export const EMPTY_FISCAL_REGISTER_FORM: RegisterForm = {
  name: '',
  brand: 'ingenico',
  model: '',
  connectionType: '0',
  integrationMode: String(INTEGRATION_MODE.manual),
  ipAddress: '',
  port: '4000',
  serialPort: '',
  baudRate: '9600',
  deviceSerial: '',
  isEnabled: true,
  isDefault: false,
}

export const toRegisterForm = (register: FiscalRegister, brands: readonly FiscalBrandDefinition[]): RegisterForm => ({
  name: register.name,
  brand: brandOf(register, brands)?.key ?? register.brand,
  model: register.model ?? '',
  connectionType: String(register.connectionType),
  integrationMode: String(isIntegrated(register) ? INTEGRATION_MODE.integrated : INTEGRATION_MODE.manual),
  ipAddress: register.ipAddress ?? '',
  port: String(register.port ?? ''),
  serialPort: register.serialPort ?? '',
  baudRate: String(register.baudRate || EMPTY_FISCAL_REGISTER_FORM.baudRate),
  deviceSerial: register.deviceSerial ?? '',
  isEnabled: register.isEnabled,
  isDefault: register.isDefault,
})

export const toRegisterInput = (form: RegisterForm): FiscalRegisterInput => ({
  ...form,
  connectionType: Number(form.connectionType),
  integrationMode: Number(form.integrationMode),
  port: Number(form.port),
  baudRate: Number(form.baudRate),
})

/** Settings that the host needs to connect to a register. */
export const toConnection = (register: FiscalRegisterInput): FiscalRegisterSetting => ({
  brand: register.brand,
  connectionType: register.connectionType,
  integrationMode: register.integrationMode,
  ipAddress: register.ipAddress,
  port: register.port,
  serialPort: register.serialPort,
  baudRate: register.baudRate,
  deviceSerial: register.deviceSerial,
})

export type TestOutcome = 'pending' | 'online' | 'offline'

/** The outcome of a connection test, with a text for it even when the host gave none. */
export function readTest({ adapterStatus, online, message }: FiscalDeviceStatus): {
  outcome: TestOutcome
  text: string
} {
  if (adapterStatus === 'PENDING_SDK') {
    const text = message || 'Bu marka için entegre fiş kesme yakında; şimdilik Manuel modda kullanabilirsiniz.'
    return { outcome: 'pending', text }
  }
  return online ? { outcome: 'online', text: message || 'Cihaz bağlı ve hazır' } : { outcome: 'offline', text: message }
}

/** Undefined if the brand supports the chosen connection. */
export function connectionWarning(brand: FiscalBrandDefinition, form: RegisterForm) {
  const connection = connectionOf(form)
  if (!connection || brand.supportedConnections.includes(connection)) return
  const supported = brand.supportedConnections.map(kind => SUPPORTED_CONNECTION_LABELS[kind]).join(', ')
  return `Seçtiğiniz marka (${brand.displayName}) bu bağlantı tipini desteklemiyor olabilir. Desteklenen tipler: ${supported}.`
}
