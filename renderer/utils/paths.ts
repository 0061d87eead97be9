/** Paths that several folders use, and functions that need only a path. */

export const DASHBOARD_PATH = '/dashboard'
/** The whole panel of a business, outside any business mode. */
export const PANEL_PATH = '/panel'
export const BUSINESS_MODES_PATH = '/business-modes'

export const isHomePath = (pathname: string) => pathname === DASHBOARD_PATH || pathname === '/'

/** The path without query and fragment. */
export const pathnameOf = (path: string) => path.split(/[?#]/, 1)[0] || '/'

const PUBLIC_PATHS = new Set(['/login', '/forgot-password', '/register', '/call-center'])

/** Pages outside the signed-in frame: a workspace tab never holds one. */
export function isPublicPath(pathname: string) {
  const path = (pathname.replace(/\/+$/, '') || '/').toLowerCase()
  return PUBLIC_PATHS.has(path) || path.startsWith('/call-center/')
}

export const GENERAL_SETTINGS_PATHS = {
  salonProfile: '/salon-profile',
  calendarSettings: '/calendar-settings',
  notifications: '/notifications',
  branchSystem: '/branch-system',
  supplierCustomerSystem: '/supplier-customer-system',
  printerSettings: '/printer-settings',
  networkSettings: '/network-settings',
} as const

export const PAYMENT_MESSAGING_SETTINGS_PATHS = {
  virtualPos: '/virtual-pos',
  paymentLinks: '/payment-links',
  whatsappConnection: '/whatsapp/connection',
  whatsappTemplates: '/whatsapp/templates',
  whatsappMenuBot: '/whatsapp/menu-bot',
} as const

export const INVOICE_INTEGRATION_SETTINGS_PATHS = {
  einvoice: '/einvoice',
  marketplaceIntegrations: '/marketplace-integrations',
} as const

export const COURIER_SETTINGS_PATH = '/courier/settings'

export const SETTINGS_HUB_PATH = '/settings'
/** Opens one of the settings page's own panels. */
export const SETTINGS_PANEL_PARAM = 'panel'
export const LOYALTY_SETTINGS_PANEL = 'loyalty'
export const LOYALTY_SETTINGS_LINK = `${SETTINGS_HUB_PATH}?${SETTINGS_PANEL_PARAM}=${LOYALTY_SETTINGS_PANEL}`

/** Chooses the section of the courier and ordering settings. */
const COURIER_SETTINGS_TAB_PARAM = 'tab'
export const courierSettingsLink = (section: 'delivery' | 'ordering') =>
  `${COURIER_SETTINGS_PATH}?${COURIER_SETTINGS_TAB_PARAM}=${section}`

export function removeQueryParams(path: string, ...names: string[]) {
  const [, pathname = '', query = '', fragment = ''] = /^([^?#]*)(?:\?([^#]*))?(#.*)?$/s.exec(path) ?? []
  const params = new URLSearchParams(query)
  if (!names.some(name => params.has(name))) return path
  for (const name of names) params.delete(name)
  return pathname + (params.size > 0 ? `?${params}` : '') + fragment
}
