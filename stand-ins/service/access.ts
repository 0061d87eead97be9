import { EXPLICIT_WRITE_MODULES, expandModuleDependencies } from '@/utils/modules'
import { isBlocked } from './accounts'
import { unauthorized } from './call'
import type { Feature } from './feature'
import { isInCharge, linkedTenants, links, TENANT_STATUS, type Tenant, tenants } from './people'
import { Refusal } from './refusal'
import type { Service } from './service'
import type { Session } from './sessions'

/**
 * Paths that an administrator or reseller may read, and those that they may also write, in a business that isn't
 * theirs.
 */
const FOREIGN_READS = ['/accounting', '/invoices', '/einvoice/earchive', '/einvoice/xml']
const FOREIGN_SETUP = [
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

const forbidden = (message: string, errorCode: string) => new Refusal(403, message, errorCode)

/**
 * The business that a request names in `X-Tenant-Id`. Refuses the request unless the user may work for that business
 * under this path.
 */
export function foreignTenant(service: Service, session: Session, request: Request, tenantId: string): Tenant {
  const path = new URL(request.url).pathname.replace(/^\/api/, '')
  const covers = (prefix: string) => path === prefix || path.startsWith(`${prefix}/`)
  const inScope = FOREIGN_SETUP.some(covers) || (request.method === 'GET' && FOREIGN_READS.some(covers))
  const tenant = tenants(service).get(tenantId)
  if (inScope && isInCharge(session.user, tenant)) return tenant
  throw forbidden('Bu işletme için bu işlemi yapamazsınız.', 'TENANT_OUT_OF_SCOPE')
}

/** Whether staff with these grants may use a module. No granted modules at all means no restriction. */
export function mayUseModule(granted: string[], module: string, writing: boolean) {
  if (granted.length === 0 || granted.includes(module)) return true
  if (writing && EXPLICIT_WRITE_MODULES.has(module)) return false
  return expandModuleDependencies(granted).includes(module)
}

/** Refuses a call that the feature doesn't admit. */
export function checkAccess(
  service: Service,
  request: Request,
  { for: admitted = ['SalonOwner', 'Staff'], module }: Feature,
  session: Session | undefined,
  foreign: Tenant | undefined,
) {
  if (admitted === 'everyone') return
  if (!session) throw unauthorized()
  const { user, tenant, visit } = session
  const isAgent = user.role === 'CallCenterAgent'
  if (isBlocked(user)) {
    if (isAgent) throw forbidden('Çağrı merkezi hesabınız devre dışı bırakılmış.', 'CALL_CENTER_AGENT_DISABLED')
    throw unauthorized()
  }
  if (admitted === 'signedIn') return

  checkVisit(service, visit)
  if (!foreign && !admitted.includes(user.role))
    throw forbidden('Bu işlem için yetkiniz yok.', isAgent ? 'CALL_CENTER_FORBIDDEN' : 'FORBIDDEN')
  if (tenant?.status === TENANT_STATUS.suspended)
    throw forbidden('İşletme hesabınız askıya alınmış.', 'TENANT_SUSPENDED')

  const writing = request.method !== 'GET'
  if (writing && visit && isViewOnly(service, session))
    throw forbidden('Bu işletmeye yalnızca görüntüleme yetkiniz var; değişiklik yapılamaz.', 'VIEW_ONLY')
  const modules = [module ?? []].flat()
  const mayUse = modules.some(key => mayUseModule(user.moduleKeys, key, writing))
  if (modules.length > 0 && user.role === 'Staff' && !mayUse)
    throw forbidden('Bu modüle erişim yetkiniz bulunmamaktadır.', 'MODULE_ACCESS_DENIED')
}

/** A visit to a linked business is over once the link is withdrawn. */
export function checkVisit(service: Service, visit: Session['visit']) {
  if (visit && !links(service).find(visit.link.id))
    throw unauthorized('Bağlı işletmeye erişiminiz kaldırıldı.', 'TENANT_LINK_REVOKED')
}

export function isViewOnly(service: Service, { tenant, visit }: Session) {
  return (
    !!visit && linkedTenants(service, visit.from).find(linked => linked.tenant === tenant)?.roleName !== 'FullAccess'
  )
}
