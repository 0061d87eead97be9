/*
 * Keeps the zones of a restaurant, their tables, the names of guests at them and the brands that
 * zones may belong to. Checks and guests' orders are unknown here: features that have them
 * register rules through `describeFloor`, and the handlers consult these before they free or
 * remove a table or take a guest off it. A status change goes through `changeTable`, which raises
 * the version, so that a device with an outdated view can be refused.
 */
import { RESTO_TABLE_STATUS as TableStatus } from '@/services/enums/restaurant'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import { findNamed, searchable } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { resource } from '../../resources'
import { type RowOf, table } from '../../tables'
import { restoOrderSettings } from './restoOrderSettings'

/** The floor of a restaurant: brands, zones, tables and their guests. */

const brands = table({ name: '', displayOrder: 0, isActive: true })

export const restoZones = table({
  name: '',
  description: '',
  displayOrder: 0,
  isActive: true,
  isCourierZone: false,
  brandId: null as string | null,
})

export const restoTables = table({
  zoneId: '',
  name: '',
  capacity: null as number | null,
  displayOrder: 0,
  isActive: true,
  status: TableStatus.empty as number,
  /** Grows with each change. A request that is based on an older version is refused. */
  version: 1,
})
export type RestoTable = RowOf<typeof restoTables>

/** Guests who pay separately. `customerId` is null for a guest without a customer record. */
export const tableCustomers = table({ restoTableId: '', name: '', customerId: null as string | null })

/**
 * A table has no brand of its own; it comes from the zone. The result is null if the zone is
 * unknown or has no brand.
 */
const brandNameOf = (tenant: Tenant, zoneId: string) => {
  const brandId = restoZones(tenant).find(zoneId)?.brandId
  return brandId ? (brands(tenant).find(brandId)?.name ?? null) : null
}

export const brandOfTable = (tenant: Tenant, { zoneId }: RestoTable) => brandNameOf(tenant, zoneId)

const viewTable = (row: RestoTable, { tenant }: Pick<Call, 'tenant'>) => ({
  ...row,
  zoneName: restoZones(tenant).find(row.zoneId)?.name,
  brandName: brandOfTable(tenant, row),
})

export function changeTable(tenant: Tenant, id: string, fields: Partial<RestoTable>) {
  const row = restoTables(tenant).get(id)
  // Changes the stored row itself. The version comes last, so a `version` among the fields can't
  // override the count: a table at 4 goes to 5.
  return Object.assign(row, fields, { version: row.version + 1 })
}

export function checkVersion(row: { version: number }, expected: unknown) {
  // The check is voluntary: a request that names no version passes.
  if (typeof expected === 'number' && expected !== row.version)
    throw conflict('Kayıt başka bir cihazda değişti.', 'VERSION_CONFLICT')
}

/** By its id, or else by the name that a user typed. */
export const findTable = (tenant: Tenant, id: string, name: string) =>
  restoTables(tenant).find(id) ?? findNamed(restoTables(tenant).all, name)

/** Frees a table whose guests have left: removes their names, and marks the table for cleaning if `isDirty`. */
export function leaveTable(
  tenant: Tenant,
  id: string,
  isDirty = restoOrderSettings(tenant).single.requireTableCleaning,
) {
  for (const guest of tableCustomers(tenant).all) if (guest.restoTableId === id) tableCustomers(tenant).remove(guest.id)
  // Without `isDirty`, the restaurant's `requireTableCleaning` decides between dirty and empty.
  return changeTable(tenant, id, { status: isDirty ? TableStatus.dirty : TableStatus.empty })
}

/**
 * Each rule is optional, and a feature may give just some of them. For the questions, a single yes
 * from one feature is enough to refuse.
 */
interface FloorRules {
  /** A table with open checks can be neither freed nor removed. */
  hasOpenChecks?: (tenant: Tenant, table: RestoTable) => boolean
  /** Cancels requests that still wait at the table. */
  whenFreed?: (tenant: Tenant, table: RestoTable) => void
  /** A guest with ordered items can't be removed from the table. */
  hasLines?: (tenant: Tenant, tableCustomerId: string) => boolean
}
/**
 * One list for the whole process, filled while the modules load. It is shared by all restaurants,
 * which is why each rule is given the tenant.
 */
const rules: FloorRules[] = []
/** Features that build on the tables add their rules here, so that the tables import none of them. */
export const describeFloor = (added: FloorRules) => void rules.push(added)

function changeStatus({ tenant, body }: Call, id: string) {
  const row = restoTables(tenant).get(id)
  // The row's own version stands in for a missing one, so the check then passes.
  checkVersion(row, body.number('expectedVersion', row.version))
  const status = body.number('status')
  // Only emptying a table consults the rules; other statuses are set at once.
  if (status !== TableStatus.empty) return changeTable(tenant, id, { status })
  // Has to come before the next step. Otherwise a request that is refused because of an open check
  // would already have cancelled the guests' waiting orders.
  if (rules.some(rule => rule.hasOpenChecks?.(tenant, row))) throw conflict('Masada açık adisyon var.')
  for (const rule of rules) rule.whenFreed?.(tenant, row)
  // Passes false because staff have just declared the table empty, so the cleaning setting doesn't
  // apply.
  return leaveTable(tenant, id, false)
}

function addMany({ tenant, body }: Call) {
  const [zoneId, prefix, count, start] = [
    restoZones(tenant).get(body.text('zoneId')).id,
    body.text('prefix'),
    body.number('count'),
    body.number('startNumber'),
  ]
  // The last number, not the one after it: 3 tables from 5 on end at 7.
  const last = start + count - 1
  if (count < 1 || count > 200 || start < 1 || last > 9999) throw invalid('Masa sayısı geçersiz.')
  // All numbers of a batch get the same width, at least two digits: 1 to 12 become 01 to 12, and a
  // batch that ends at 105 starts with 001 if it starts at 1.
  const width = Math.max(2, String(last).length)
  const names = Array.from({ length: count }, (_, index) => prefix + String(start + index).padStart(width, '0'))
  // Names are compared in their searchable form, as in the check for a single table. A name that
  // is taken is skipped and reported, and the others are still created.
  const known = new Set(restoTables(tenant).all.map(({ name }) => searchable(name)))
  const skipped = names.filter(name => known.has(searchable(name)))
  // A capacity of 0 is stored as null, the same as none at all.
  const capacity = body.number('capacity', 0) || null
  // The length is read anew for each table, so each goes behind the one before it.
  const created = names
    .filter(name => !skipped.includes(name))
    .map(name => restoTables(tenant).add({ zoneId, name, capacity, displayOrder: restoTables(tenant).all.length }))
  return {
    created: created.map(({ id, name }) => ({ id, name })),
    skipped,
    createdCount: created.length,
    skippedCount: skipped.length,
  }
}

feature({
  routes: [
    resource('/resto-brands', brands, {
      shape: 'array',
      only: ['list'],
      view: (brand, { tenant }) => ({
        ...brand,
        zoneCount: restoZones(tenant).all.filter(({ brandId }) => brandId === brand.id).length,
      }),
    }),
    resource('/resto-zones', restoZones, {
      shape: 'array',
      only: ['list'],
      view: (zone, { tenant }) => ({ ...zone, brandName: brandNameOf(tenant, zone.id) }),
    }),
    resource('/resto-tables', restoTables, { shape: 'array', only: ['list'], view: viewTable }),
    put('/resto-tables/:id/status', changeStatus),
    get('/resto-tables/:id/customers', ({ tenant }, id) =>
      tableCustomers(tenant).all.filter(({ restoTableId }) => restoTableId === id),
    ),
    del('/resto-tables/:id/customers/:customerId', ({ tenant }, _, customerId) => {
      // The guest's items would lose the person who pays for them, so one feature that knows of
      // such items is enough to refuse.
      if (rules.some(rule => rule.hasLines?.(tenant, customerId)))
        throw conflict('Bu müşteriye atanmış siparişler var.', 'LINES_ASSIGNED')
      tableCustomers(tenant).remove(customerId)
    }),
  ],
  seed({ restaurant }) {
    // Links to a brand accept only ids of this form.
    const burgers = brands(restaurant).add({ id: '3f0c7b52-8f3e-4a53-9a0e-5b1f2f6c1a01', name: 'Ihlamur Burger' })
    brands(restaurant).add({ id: '3f0c7b52-8f3e-4a53-9a0e-5b1f2f6c1a02', name: 'Ihlamur Kahve', displayOrder: 1 })
    // The order follows the sequence of the calls, as it is the number of zones so far. The same
    // holds for the tables below.
    const zone = (name: string, details: Partial<RowOf<typeof restoZones>> = {}) =>
      restoZones(restaurant).add({ name, displayOrder: restoZones(restaurant).all.length, ...details })
    const addTables = (zoneId: string, name: string, count: number, capacity: number | null) => {
      for (let number = 1; number <= count; number++)
        restoTables(restaurant).add({
          zoneId,
          name: `${name} ${number}`,
          capacity,
          displayOrder: restoTables(restaurant).all.length,
        })
    }
    addTables(zone('Salon', { description: 'Giriş katı' }).id, 'Salon', 8, 4)
    addTables(zone('Bahçe', { description: 'Mayıs–Ekim', brandId: burgers.id }).id, 'Bahçe', 5, 6)
    addTables(zone('Paket', { isCourierZone: true }).id, 'Paket', 1, null)
    // Of the 14 tables added here, 13 stay active and count on the dashboard.
    const closed = restoTables(restaurant).all.find(({ name }) => name === 'Salon 8')
    if (closed) closed.isActive = false
  },
})

feature({
  for: ['SalonOwner'],
  routes: resource('/resto-brands', brands, {
    only: ['create', 'update', 'remove'],
    // The brand's zones stay and lose only their link, which would otherwise point to a brand that
    // is gone.
    beforeRemove({ id }, { tenant }) {
      for (const zone of restoZones(tenant).all) if (zone.brandId === id) zone.brandId = null
    },
  }),
})

feature({
  module: 'resto_tables',
  routes: [
    resource('/resto-zones', restoZones, {
      only: ['create', 'update', 'remove'],
      optional: ['description'],
      // Tables refer to their zone by id, so a zone can only go once its last table is gone.
      beforeRemove({ id }, { tenant }) {
        if (restoTables(tenant).all.some(({ zoneId }) => zoneId === id))
          throw conflict('Bu bölgede masalar var. Önce masaları silin.')
      },
    }),
    resource('/resto-tables', restoTables, {
      only: ['create', 'update', 'remove'],
      optional: ['capacity'],
      view: viewTable,
      check({ id, name, zoneId }, { tenant }) {
        // Called for its lookup alone, as the result isn't used: the zone has to be one of this
        // restaurant's.
        restoZones(tenant).get(zoneId)
        // The table itself is excluded, or saving it under an unchanged name would be refused.
        if (restoTables(tenant).all.some(other => other.id !== id && searchable(other.name) === searchable(name)))
          throw conflict('Bu adda bir masa zaten var.')
      },
      // The same question as before freeing a table: open checks must not lose the table they
      // belong to.
      beforeRemove(row, { tenant }) {
        if (rules.some(rule => rule.hasOpenChecks?.(tenant, row))) throw conflict('Masada açık adisyon var.')
      },
    }),
    post('/resto-tables/bulk', addMany),
  ],
})
