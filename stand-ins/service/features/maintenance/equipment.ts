/*
 * Serves the equipment register and the job definitions, reading through the maintenance module
 * and writing through the routes for `SalonOwner`. A list request filters the rows, adds names,
 * sorts, searches, cuts a page and only then looks up plans; a detail request gathers one item's
 * plans, visits and receipts. Removal is guarded from both sides: a customer cannot go while
 * equipment points to it, and equipment cannot go while visits or receipts point to it.
 */
import {
  MAINTENANCE_APPOINTMENT_STATUS_LABELS,
  MAINTENANCE_EQUIPMENT_TYPES,
  MaintenanceAppointmentStatus,
  MaintenanceReceiptStatus,
} from '@/services/enums/maintenance'
import { sumMoney } from '@/utils/money'
import { compareTurkish } from '@/utils/text'
import { feature, get } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict } from '../../refusal'
import { resource } from '../../resources'
import { customers, describeCustomers } from '../customers/customers'
import { partyNames } from '../stock/stockDocuments'
import { plansOf } from './plans'
import { viewReceipt } from './receiptView'
import { appointments, type Equipment, equipment, jobDefinitions, plans, receipts } from './records'

/** Adds the names of related records that the screens show. */
export const namedEquipment = (tenant: Tenant, row: Equipment) => ({
  ...row,
  equipmentTypeName: MAINTENANCE_EQUIPMENT_TYPES[row.equipmentType],
  customerName: partyNames(tenant, { customerId: row.customerId, supplierId: null }).customerName ?? '',
  customerPhone: customers(tenant).find(row.customerId)?.phone,
})

/**
 * Leaves the notes out of list rows and adds the earliest date among the active plans. Active
 * plans due 2026-05-01 and 2026-03-10 beside a passive one due 2026-01-01 give 2026-03-10.
 */
function withNextDue(tenant: Tenant, row: ReturnType<typeof namedEquipment>) {
  const { notes, ...fields } = row
  // ISO dates sort correctly as plain text. With no active plan the list is empty, so the date is
  // undefined and `hasActivePlan` turns false.
  const [nextDueDate] = plansOf(tenant, row.id)
    .flatMap(plan => (plan.isActive ? plan.nextDueDate : []))
    .sort()
  return { ...fields, hasActivePlan: nextDueDate !== undefined, nextDueDate }
}

const RECENT = 5

/**
 * The counts cover the whole history, while the two recent lists stop at `RECENT` rows. Both lists
 * must therefore be sorted newest first before they are sliced.
 */
function detail(tenant: Tenant, row: Equipment) {
  // `filter` makes a new array, so sorting it leaves the order of the table's own rows alone.
  const visits = appointments(tenant)
    .all.filter(({ equipmentId }) => equipmentId === row.id)
    .sort((a, b) => b.scheduledDate.localeCompare(a.scheduledDate))
  const written = receipts(tenant)
    .all.filter(({ equipmentId }) => equipmentId === row.id)
    .map(receipt => viewReceipt(tenant, receipt))
    .sort((a, b) => b.receiptDate.localeCompare(a.receiptDate))
  // Drafts and cancelled receipts count towards `totalReceiptCount` but bring no revenue.
  const completed = written.filter(({ status }) => status === MaintenanceReceiptStatus.Completed)
  return {
    ...namedEquipment(tenant, row),
    plans: plansOf(tenant, row.id),
    totalAppointmentCount: visits.length,
    completedAppointmentCount: visits.filter(({ status }) => status === MaintenanceAppointmentStatus.Completed).length,
    totalReceiptCount: written.length,
    totalReceiptRevenue: sumMoney(completed.map(({ grandTotal }) => grandTotal)),
    recentAppointments: visits
      .slice(0, RECENT)
      .map(visit => ({ ...visit, statusName: MAINTENANCE_APPOINTMENT_STATUS_LABELS[visit.status] })),
    recentReceipts: written.slice(0, RECENT),
  }
}

describeCustomers({
  figures: () => ({}),
  // Passive equipment blocks the removal too, since `isActive` is not looked at.
  beforeRemove(tenant, customerId) {
    if (equipment(tenant).all.some(row => row.customerId === customerId))
      throw conflict('Müşterinin bakımı yapılan ekipmanları var.')
  },
})

feature({
  module: 'maintenance',
  routes: [
    get('/maintenance/equipment', ({ tenant, query }) => {
      // Only the exact text "true" asks for passive rows; a missing parameter or any other value
      // hides them.
      const wantsPassive = query.get('includeInactive') === 'true'
      const rows = equipment(tenant)
        .all.filter(({ isActive }) => isActive || wantsPassive)
        .map(row => namedEquipment(tenant, row))
        .sort((a, b) => compareTurkish(a.name, b.name))
      // The names are added before this search because `customerName` is not a field of the
      // equipment row. Passive rows have already been dropped above, so the `includeInactive`
      // filter lets each remaining row pass.
      const found = selectRows(rows, query, {
        search: ['name', 'customerName', 'brand', 'model', 'serialNo', 'location'],
        filters: { includeInactive: () => true },
      })
      const page = pageOf(found, query)
      // Plans are looked up after paging, so the work is done for the rows of one page and not for
      // the whole register.
      return { ...page, items: page.items.map(row => withNextDue(tenant, row)) }
    }),
    get('/maintenance/equipment/:id', ({ tenant }, id) => detail(tenant, equipment(tenant).get(id))),
    get('/maintenance/job-definitions', ({ tenant, query }) =>
      jobDefinitions(tenant).all.filter(({ isActive }) => isActive || query.get('includeInactive') === 'true'),
    ),
  ],
})

feature({
  for: ['SalonOwner'],
  routes: [
    resource('/maintenance/equipment', equipment, {
      only: ['create', 'update', 'remove'],
      optional: ['brand', 'model', 'serialNo', 'location', 'installDate', 'warrantyEnd', 'notes'],
      // The row found is thrown away by `void`; the lookup is made only for how `get` treats an
      // unknown customer.
      check: ({ customerId }, { tenant }) => void customers(tenant).get(customerId),
      beforeRemove({ id }, { tenant }) {
        // Status plays no part here: a cancelled visit or a draft receipt keeps the equipment as
        // well.
        const isInUse = [appointments, receipts].some(rows =>
          rows(tenant).all.some(({ equipmentId }) => equipmentId === id),
        )
        if (isInUse) throw conflict('Ekipmana bağlı kayıtlar var.', 'EQUIPMENT_IN_USE')
        // Plans go together with their equipment, because the plan list looks up the equipment of
        // each active plan. This runs after the refusal above, so a refused removal loses no
        // plans, and `plansOf` returns a new array, so removing inside the loop skips none.
        for (const plan of plansOf(tenant, id)) plans(tenant).remove(plan.id)
      },
    }),
    resource('/maintenance/job-definitions', jobDefinitions, {
      only: ['create', 'update', 'remove'],
      optional: ['defaultDurationMinutes', 'defaultPrice'],
    }),
  ],
})
