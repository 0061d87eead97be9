import type { Call } from './call'
import type { Demo } from './demo/businesses'
import type { Role, Tenant } from './people'

/** Answers a request; the path's parameters follow the call in their order. Nothing returned means "no content". */
export type Handler = (call: Call, ...params: string[]) => unknown

export interface Route {
  method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'
  path: string
  handle: Handler
}

export interface Feature {
  /**
   * Who may call the routes. Left out: the owner and the staff of a business. `signedIn`: every user, from anywhere, a
   * suspended business included. `everyone`: no token needed.
   */
  for?: Role[] | 'signedIn' | 'everyone'
  /** Staff need this module or one that depends on it. Of several modules, one is enough. */
  module?: string | string[]
  routes?: Route | (Route | Route[])[]
  /** Gives a new business its first records. */
  open?: (tenant: Tenant) => void
  /**
   * Demo data, made through the feature's own rules. The file must import the features whose records the data needs:
   * they are seeded first.
   */
  seed?: (demo: Demo) => void
  /** How much a business uses the feature. */
  usage?: Partial<Record<(typeof USAGE_COLUMNS)[number], (tenant: Tenant) => number>>
}

/** The columns of the platform's usage report. */
export const USAGE_COLUMNS = [
  'customers',
  'sms',
  'email',
  'appointments',
  'staff',
  'products',
  'cashTransactions',
  'accountTransactions',
  'orders',
  'restoOrders',
] as const

/** Roles that work in the main layout; call-centre agents have a program of their own. */
export const OFFICE_ROLES: Role[] = ['SalonOwner', 'Staff', 'SystemAdmin', 'ResellerAdmin']

export const features: Feature[] = []

/**
 * Adds routes and demo data to the service. A file in `features/` is found by itself and may call it more than once:
 *
 *     export const customers = table({ firstName: '', phone: '' })
 *     feature({
 *       module: 'customers',
 *       routes: [
 *         resource('/customers', customers, { search: ['firstName', 'phone'] }),
 *         get('/customers/:id/balance', ({ tenant }, id) => balanceOf(tenant, id)),
 *       ],
 *       seed: ({ restaurant }) => void customers(restaurant).add({ firstName: 'Ayşe' }),
 *     })
 */
export function feature(added: Feature) {
  features.push(added)
}

const route =
  (method: Route['method']) =>
  (path: string, handle: Handler): Route => ({ method, path, handle })

export const get = route('GET')
export const post = route('POST')
export const put = route('PUT')
export const patch = route('PATCH')
export const del = route('DELETE')
