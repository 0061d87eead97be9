/** The paths on which an administrator or reseller works for a business while setting it up. */
const SETUP_SCOPE_PATHS = [
  '/menu-categories',
  '/menu-subcategories',
  '/menu-items',
  '/resto-zones',
  '/resto-tables',
  '/settings/menu-template',
  '/settings/menu-custom-template',
  '/settings/menu-images',
  '/settings/menu-setup',
  '/files/upload',
]

/** The paths on which an administrator looks into a business's books. */
const READONLY_SCOPE_PATHS = ['/accounting', '/invoices', '/einvoice/earchive', '/einvoice/xml']

export interface TenantScope {
  tenantId: string
  mode: 'readonly' | 'setup'
}

/**
 * The foreign business for which the page works, one at a time. Each `setTenantScope` stores an object of its own, so
 * that a caller never ends the scope of another one.
 */
let scope: TenantScope | null = null

export function setTenantScope(tenantId: string | null | undefined, mode: TenantScope['mode'] = 'readonly') {
  const id = tenantId?.trim()
  scope = id ? { tenantId: id, mode } : null
}

/** Returns a function that ends the scope, unless another one has replaced it. */
export function acquireTenantScope(tenantId: string | null | undefined, mode: TenantScope['mode']): () => void {
  if (!tenantId?.trim()) return () => {}
  setTenantScope(tenantId, mode)
  const acquired = scope
  return () => {
    if (scope === acquired) scope = null
  }
}

export const getTenantScope = (): TenantScope | null => scope && { ...scope }

const ORIGIN = /^[a-z][a-z\d+.-]*:\/\/[^/?#]*/i

/** An address in the form in which the path lists are written. */
function normalizeScopedPath(address: string): string {
  const [text = ''] = address.trim().replace(ORIGIN, '').split(/[?#]/)
  const path = text.startsWith('/') ? text : `/${text}`
  return (
    path
      .toLowerCase()
      .replace(/^\/api(?=\/|$)/, '')
      .replace(/\/+$/, '') || '/'
  )
}

const hasUnsafePathSegments = (path: string) =>
  /%2e|%2f|%5c|\\/i.test(path) || path.split('/').some(segment => segment === '.' || segment === '..')

function isSetupScopedPath(address: string): boolean {
  const path = normalizeScopedPath(address)
  return !hasUnsafePathSegments(path) && SETUP_SCOPE_PATHS.some(known => path === known || path.startsWith(`${known}/`))
}

function isReadonlyScopedPath(address: string): boolean {
  const path =
    /^https?:\/\//i.test(address) && URL.canParse(address)
      ? new URL(address).pathname.replace(/^\/api(?=\/|$)/, '')
      : address
  return READONLY_SCOPE_PATHS.some(known => path.startsWith(known))
}

/** The business that a request is made for, when that isn't the session's own. */
export function resolveScopedTenantId(address = ''): string | null {
  if (!scope) return null
  const isScoped = scope.mode === 'setup' ? isSetupScopedPath(address) : isReadonlyScopedPath(address)
  return isScoped ? scope.tenantId : null
}
