import type { MarketplaceSettings } from '@/services/api/marketplaceAdmin'

/** A business that sees card payment while the platform tries it out. */
export interface TestTenant {
  id: string
  /** Empty where only the id is known. */
  name: string
}

export const MOST_TEST_TENANTS = 50
export const TOO_MANY_TEST_TENANTS = `En fazla ${MOST_TEST_TENANTS} test işletmesi eklenebilir.`

/** The id in lower case without braces. Null if it isn't valid. */
export function normalizeGuid(text: string): string | null {
  const id = text.trim().replace(/^\{/, '').replace(/\}$/, '').toLowerCase()
  return /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/.test(id) ? id : null
}

const sameId = (id: string) => normalizeGuid(id) ?? id
const isListed = (list: readonly TestTenant[], id: string) => list.some(entry => sameId(entry.id) === sameId(id))

/** Adds a business once. Its name is taken over where the list had none. */
export function mergeTestTenant(list: readonly TestTenant[], { id, name }: TestTenant): TestTenant[] {
  const known = normalizeGuid(id)
  if (!known) return [...list]
  if (!isListed(list, known)) return [...list, { id: known, name: name.trim() }]
  return list.map(entry => (sameId(entry.id) === known && !entry.name ? { ...entry, name: name.trim() } : entry))
}

export const removeTestTenant = (list: readonly TestTenant[], id: string) =>
  list.filter(entry => sameId(entry.id) !== sameId(id))

/** Null where the server has no such list. */
export function readTestTenants({ testTenants, testTenantIds }: MarketplaceSettings): TestTenant[] | null {
  if (!testTenants && !testTenantIds) return null
  const named = (testTenants ?? []).map(({ id, name }) => ({ id, name: name ?? '' }))
  const bare = (testTenantIds ?? []).map(id => ({ id, name: '' }))
  return [...named, ...bare].reduce<TestTenant[]>(mergeTestTenant, [])
}

/** The reason why a typed id can't be added, if any. */
export function testTenantAddError(id: string, list: readonly TestTenant[]): string | undefined {
  if (!normalizeGuid(id)) return 'İşletme kimliği geçerli bir GUID olmalı (ör. 3f2504e0-4f89-11d3-9a0c-0305e82c3301).'
  if (isListed(list, id)) return 'Bu işletme zaten listede.'
  if (list.length >= MOST_TEST_TENANTS) return TOO_MANY_TEST_TENANTS
}
