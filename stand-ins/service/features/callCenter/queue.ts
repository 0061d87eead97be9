/*
 * Builds the list of businesses that agents work through. The route calls queue, which joins each
 * business with its owner and its state, drops the rows that don't match the query, sorts the rest
 * and cuts out one page. The lookups for owners and states are built once before the loop over the
 * businesses. Contacts are worked out only for the rows of the page.
 */
import { phoneContains } from '@/utils/phones'
import { feature, get } from '../../feature'
import { pageOf, searchable } from '../../lists'
import { fullName, type Tenant, tenants, type User, users } from '../../people'
import type { Service } from '../../service'
import { dueOf } from './callbacks'
import { contactsOf } from './contacts'
import { stateOfTenants, type TenantState } from './tenantStates'

type Row = { tenant: Tenant; owner?: User; state: TenantState }

/**
 * Businesses that weren't called since their callback was due come first, then those that were never called, then those
 * that wait longest for a call.
 */
function urgency({ hasOverdueCallback, nextCallbackAt, lastCallAt, callCount }: TenantState) {
  // A missing date is parsed as NaN, and a comparison with NaN is false, so a business without a
  // call counts as not called since. With a callback due at 10:00, a call at 11:00 moves the
  // business from 0 to 2, while one at 09:00 leaves it at 0.
  const isCalledSince = Date.parse(lastCallAt ?? '') > Date.parse(nextCallbackAt ?? '')
  if (hasOverdueCallback && !isCalledSince) return 0
  return callCount === 0 ? 1 : 2
}

/**
 * Turkish order puts ç right after c and ı before i.
 */
const turkish = new Intl.Collator('tr')
const byName = (a: Row, b: Row) => turkish.compare(a.tenant.name, b.tenant.name)
/**
 * An empty text sorts before any date, so businesses without a call come first. lastCall swaps the
 * arguments, which puts them last.
 */
const longestAgoFirst = (a: Row, b: Row) => (a.state.lastCallAt ?? '').localeCompare(b.state.lastCallAt ?? '')

/**
 * A missing or unknown sort finds no entry here, and queue then falls back to inQueue.
 */
const ORDERS: Partial<Record<string, (a: Row, b: Row) => number>> = {
  name: byName,
  newest: (a, b) => b.tenant.createdAt.localeCompare(a.tenant.createdAt),
  lastCall: (a, b) => longestAgoFirst(b, a),
  oldestCall: longestAgoFirst,
}

/**
 * A difference of 0 is falsy and hands over to the next comparison. The "don't call" mark is
 * compared first, so a marked business stays behind all unmarked ones even with an overdue
 * callback.
 */
const inQueue = (a: Row, b: Row) =>
  Number(a.state.doNotCall) - Number(b.state.doNotCall) ||
  urgency(a.state) - urgency(b.state) ||
  longestAgoFirst(a, b) ||
  byName(a, b)

function queue(service: Service, query: URLSearchParams) {
  const stateOf = stateOfTenants(service)
  // A Map keeps the last entry for a repeated key. Reversing the users first makes the earliest
  // listed owner of a business win.
  const ownerOf = new Map(
    users(service)
      .all.filter(({ role, expiresAt }) => role === 'SalonOwner' && !expiresAt)
      .toReversed()
      .map(owner => [owner.tenantId, owner]),
  )
  const [search, city] = ['search', 'city'].map(name => searchable(query.get(name) ?? '').trim())
  const [status, lastOutcome, due] = ['status', 'lastOutcome', 'callbackDue'].map(name => query.get(name))
  const isWanted = ({ tenant, owner, state }: Row) => {
    // Either phone may be missing. join writes undefined and null as empty texts, so a business
    // without an owner can still be found by its name.
    const phones = [owner?.phone, tenant.contactPhone]
    const texts = [tenant.name, owner ? fullName(owner) : '', owner?.email, tenant.contactEmail, ...phones]
    return (
      (!search || searchable(texts.join(' ')).includes(search) || phones.some(phone => phoneContains(phone, search))) &&
      (!city || searchable(tenant.city).includes(city)) &&
      (!status || tenant.status === Number(status)) &&
      (!lastOutcome || state.lastCallOutcome === Number(lastOutcome)) &&
      (!due || (state.nextCallbackAt !== null && dueOf({ dueAt: state.nextCallbackAt }) === due)) &&
      (query.get('neverCalled') !== 'true' || state.callCount === 0) &&
      (query.get('excludeDoNotCall') !== 'true' || !state.doNotCall)
    )
  }
  const rows = tenants(service)
    .all.map((tenant): Row => ({ tenant, owner: ownerOf.get(tenant.id), state: stateOf(tenant) }))
    .filter(isWanted)
    .sort(ORDERS[query.get('sort') ?? ''] ?? inQueue)
  const page = pageOf(rows, query)
  return {
    ...page,
    items: page.items.map(({ tenant, owner, state }) => ({
      tenantId: tenant.id,
      name: tenant.name,
      district: tenant.district,
      city: tenant.city,
      status: tenant.status,
      ownerName: owner ? fullName(owner) : null,
      ownerPhone: owner?.phone ?? null,
      contactPhone: tenant.contactPhone,
      primaryPhoneDialable: contactsOf(service, tenant)[0]?.dialable ?? false,
      ...state,
    })),
  }
}

feature({
  for: ['CallCenterAgent', 'SystemAdmin'],
  routes: get('/call-center/tenants', ({ service, query }) => queue(service, query)),
})
