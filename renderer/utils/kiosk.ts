import { KIOSK_BUILD } from './build'

/** Online-shop pages that a kiosk doesn't offer. */
const KIOSK_HIDDEN_PATHS = new Set([
  '/order-return-requests',
  '/customer-support-tickets',
  '/product-questions',
  '/product-reviews',
  '/shop-discount-codes',
  '/courier/customers',
])

/** The path as routes are matched: without query, encoded letters, capitals and trailing slashes. */
function normalizeKioskPath(path: string): string {
  const cut = path.split(/[?#]/, 1)[0] ?? ''
  return (decodeSegments(cut).replace(/\/+$/, '') || '/').toLowerCase()
}

function decodeSegments(path: string): string {
  try {
    // An encoded slash belongs to its segment and must not split it.
    return path
      .split('/')
      .map(segment => decodeURIComponent(segment).replaceAll('/', '%2F'))
      .join('/')
  } catch {
    return path
  }
}

export const isKioskHiddenPath = (path: string, kiosk: boolean = KIOSK_BUILD) =>
  kiosk && (KIOSK_HIDDEN_PATHS.has(path) || KIOSK_HIDDEN_PATHS.has(normalizeKioskPath(path)))
