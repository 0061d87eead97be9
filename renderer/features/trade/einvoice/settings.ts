import type { EInvoiceSettings } from '@/services/api/eInvoice'

/** In the order of the list. */
export const EINVOICE_INTEGRATORS = [
  { value: 0, label: 'Foriba (QNB Finans)' },
  { value: 1, label: 'Logo Yazılım' },
  { value: 2, label: 'EDM Bilişim' },
  { value: 3, label: 'Uyumsoft' },
  { value: 4, label: 'Mikro' },
  { value: 5, label: 'Netsis' },
  { value: 6, label: 'Türksat' },
  { value: 7, label: 'İzibiz' },
  { value: 8, label: 'Digital Planet' },
  { value: 9, label: 'Rahat Sistem' },
  { value: 99, label: 'Diğer' },
]
const KEY_INTEGRATORS = [9, 99]

export const EINVOICE_SCENARIOS = [
  { value: 0, label: 'Temel Fatura' },
  { value: 1, label: 'Ticari Fatura' },
]

const ON_ACCOUNT = 97

export const EINVOICE_PAYMENT_MEANS = [
  { value: ON_ACCOUNT, label: 'Açık Hesap' },
  { value: 10, label: 'Nakit' },
  { value: 48, label: 'Kredi Kartı' },
  { value: 49, label: 'Banka Kartı' },
  { value: 30, label: 'Havale/EFT' },
  { value: 20, label: 'Çek' },
  { value: 60, label: 'Senet' },
  { value: 1, label: 'Diğer' },
]

/** No integrator was chosen yet. */
export const NO_INTEGRATOR = -1

const DEFAULTS: EInvoiceSettings = {
  integrator: NO_INTEGRATOR,
  integratorName: '',
  isEInvoiceEnabled: false,
  isEArchiveEnabled: false,
  isTestMode: true,
  apiKey: '',
  apiUsername: '',
  apiPassword: '',
  taxNumber: '',
  senderAlias: '',
  postboxAlias: '',
  eArchiveSenderAlias: '',
  invoiceSeriesPrefix: 'SLN',
  lastInvoiceNumber: 0,
  eArchiveSeriesPrefix: 'EAR',
  lastEArchiveNumber: 0,
  defaultScenario: 0,
  defaultPaymentMeans: ON_ACCOUNT,
  defaultPaymentDueDays: 30,
  defaultCurrencyCode: 'TRY',
  autoSendOnApproval: false,
  mersisNumber: '',
  tradeRegistryOffice: '',
  tradeRegistryNumber: '',
  webSite: '',
  city: '',
  district: '',
  postalCode: '',
  countryCode: 'TR',
  isActive: true,
}

const isSet = ([, value]: [string, unknown]) => value !== null && value !== undefined && value !== ''

/**
 * The values of the form, which are saved as they are. Fields that the server's record lacks are filled only here: the
 * user sees what is saved, and a field that was emptied stays empty.
 */
export const toEInvoiceForm = (stored: Partial<EInvoiceSettings> | null): EInvoiceSettings => {
  const record: EInvoiceSettings = { ...DEFAULTS, ...Object.fromEntries(Object.entries(stored ?? {}).filter(isSet)) }
  return { ...record, defaultPaymentMeans: record.defaultPaymentMeans || ON_ACCOUNT }
}

/** Fields about the business itself. They stay when another integrator is chosen. */
const COMPANY_FIELDS = [
  'taxNumber',
  'mersisNumber',
  'tradeRegistryOffice',
  'tradeRegistryNumber',
  'webSite',
  'city',
  'district',
  'postalCode',
  'countryCode',
] as const

/** For an integrator without stored settings. Access data of the previous integrator isn't taken over. */
export function forNewIntegrator(integrator: number, before: EInvoiceSettings): EInvoiceSettings {
  const company = Object.fromEntries(COMPANY_FIELDS.map(name => [name, before[name]]))
  const integratorName = EINVOICE_INTEGRATORS.find(({ value }) => value === integrator)?.label ?? ''
  return { ...DEFAULTS, ...company, integrator, integratorName }
}

/** Some integrators identify a business by an API key, the others by its user name and password. */
export const needsApiKey = ({ integrator }: Pick<EInvoiceSettings, 'integrator'>) =>
  KEY_INTEGRATORS.includes(integrator)
