/*
 * Holds production orders from draft to completion, with their routes and cost figures. An order
 * is created through makeOrder, which prices it from its recipe and planned quantity, and changes
 * status through moveOrder, which consults the transition table. completeOrder closes an order in
 * progress: it prices the real runs with costsOf, books the goods and only then writes the results
 * to the order. Plans create their orders through the same makeOrder, so numbering and estimates
 * follow one path.
 */
import {
  PRODUCTION_ORDER_TRANSITIONS,
  ProductionPriority,
  ProductionOrderStatus as Status,
} from '@/services/enums/production'
import { StockDocumentType } from '@/services/enums/stock'
import { parseLocalTime } from '@/utils/localTimes'
import { roundMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import type { Call } from '../../call'
import { businessTime } from '../../days'
import { del, feature, get, post, put } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { products } from '../products/products'
import { bookDocument } from '../stock/stockBooking'
import { machines } from './machines'
import { hasFailedCheck } from './orderSteps'
import { costsOf, materialsFor, recipes } from './recipes'

/**
 * The values here are both defaults and field types. estimatedCost is set on creation and on each
 * edit; the other cost fields keep 0 until completeOrder writes them.
 */
export const productionOrders = table({
  orderNo: '',
  status: Status.Draft,
  priority: ProductionPriority.Normal,
  productId: '',
  bomId: '',
  machineId: null as string | null,
  staffName: '',
  plannedQuantity: 1,
  producedQuantity: 0,
  wasteQuantity: 0,
  plannedStartDate: '',
  plannedEndDate: '',
  startDate: null as string | null,
  endDate: null as string | null,
  estimatedCost: 0,
  materialCost: 0,
  laborCost: 0,
  overheadCost: 0,
  actualCost: 0,
  notes: '',
})
type ProductionOrder = RowOf<typeof productionOrders>
/**
 * Only the five picked fields must be given. Whatever else is absent falls back to the table's
 * defaults, so an order made over the API starts as a draft.
 */
type Wanted = Pick<ProductionOrder, 'productId' | 'bomId' | 'plannedQuantity' | 'plannedStartDate' | 'plannedEndDate'> &
  Partial<ProductionOrder>

/**
 * Relies on the numeric order of the enum: each status below Completed counts as open. isNeeded
 * uses this too, so renumbering would change which recipes and machines can be deleted.
 */
export const isOpen = ({ status }: ProductionOrder) => status < Status.Completed

/**
 * Turns the planned quantity into recipe runs, and the runs into machine hours. With 25 planned,
 * 10 per run and 30 minutes per run: 2.5 runs, 1.25 hours, so a machine at 100 an hour adds 125 to
 * the overhead.
 */
function estimate(tenant: Tenant, { bomId, machineId, plannedQuantity }: Wanted) {
  const recipe = recipes(tenant).get(bomId)
  const runs = plannedQuantity / recipe.outputQuantity
  const hours = (recipe.estimatedTime * runs) / 60
  const hourlyRate = machineId ? machines(tenant).get(machineId).hourlyRate : 0
  return costsOf(tenant, recipe, runs, { overhead: hours * hourlyRate }).total
}

/**
 * The year comes from the first four characters of the planned start, so that must be a string
 * that begins with the year. Number 7 planned for 2026-12-01T08:30 becomes İE-2026-00007.
 */
export function makeOrder(tenant: Tenant, wanted: Wanted) {
  const { nextNumber } = productionOrders(tenant)
  return productionOrders(tenant).add({
    ...wanted,
    estimatedCost: estimate(tenant, wanted),
    orderNo: `İE-${wanted.plannedStartDate.slice(0, 4)}-${String(nextNumber).padStart(5, '0')}`,
  })
}

/**
 * A target status that the transition table doesn't list for the current one is refused, unknown
 * numbers included.
 */
export function moveOrder(tenant: Tenant, id: string, status: Status, at = businessTime()) {
  const order = productionOrders(tenant).get(id)
  if (!PRODUCTION_ORDER_TRANSITIONS[order.status].includes(status))
    throw conflict('İş emri bu durumdan istenen duruma geçemez.')
  order.status = status
  // Keeps the first start when an order returns to work later, so the machine time counts from
  // then.
  if (status === Status.InProgress) order.startDate ??= at
}

/**
 * Only the produced quantity is required. Without `at`, the order ends at the current business
 * time.
 */
interface Completion {
  producedQuantity: number
  wasteQuantity?: number
  extraLaborCost?: number
  extraOverheadCost?: number
  notes?: string
  at?: string
}

/** Computes the order's real cost, and moves the goods: materials out, the product in. */
export function completeOrder(
  tenant: Tenant,
  id: string,
  { producedQuantity, wasteQuantity = 0, extraLaborCost = 0, extraOverheadCost = 0, notes, at }: Completion,
) {
  const order = productionOrders(tenant).get(id)
  if (order.status !== Status.InProgress) throw conflict('Yalnızca devam eden iş emirleri tamamlanabilir.')
  // The negated comparison also refuses NaN, which `producedQuantity <= 0` would let through.
  if (!(producedQuantity > 0) || wasteQuantity < 0) throw invalid("Üretilen miktar 0'dan büyük olmalıdır.")
  const endDate = at ?? businessTime()
  const recipe = recipes(tenant).get(order.bomId)
  // Waste consumed materials as well, so it counts towards the runs: (23.5 + 1.5) / 10 = 2.5.
  const runs = (producedQuantity + wasteQuantity) / recipe.outputQuantity
  // What remains in `costs` is materialCost, laborCost and overheadCost, named like the order's
  // fields so that Object.assign can copy them below. endDate is passed along because the order
  // doesn't have it yet.
  const { total: actualCost, ...costs } = costsOf(tenant, recipe, runs, {
    labor: extraLaborCost,
    overhead: extraOverheadCost + machineCost(tenant, { ...order, endDate }),
  })
  const document = { documentDate: endDate.slice(0, 10), referenceNo: order.orderNo, description: 'Üretim' }
  const { InternalUse, AdjustmentIn } = StockDocumentType
  // Both documents' lines are worked out before the first booking, so a failure in these lookups
  // leaves stock untouched.
  const used = materialsFor(recipe, runs).map(({ productId, quantity }) => ({
    productId,
    quantity: roundTo(quantity, 3),
    unitPrice: products(tenant).get(productId).purchasePrice,
  }))
  // The whole cost falls on the good units; wasted ones carry none. A cost of 1364.98 over 23.5
  // produced gives 58.08 each.
  const unitPrice = roundMoney(actualCost / producedQuantity)
  const made = { productId: products(tenant).get(order.productId).id, quantity: producedQuantity, unitPrice }
  // Rounding to three decimals can turn a tiny quantity into 0, and such lines are left out.
  bookDocument(tenant, { ...document, documentType: InternalUse, lines: used.filter(({ quantity }) => quantity > 0) })
  bookDocument(tenant, { ...document, documentType: AdjustmentIn, lines: [made] })
  // Comes after the bookings, so an order isn't marked completed when one of them throws. Empty
  // notes keep those already on the order.
  Object.assign(order, costs, {
    actualCost,
    producedQuantity,
    wasteQuantity,
    endDate,
    status: Status.Completed,
    notes: notes || order.notes,
  })
}

/**
 * Charges the elapsed time from first start to end, including any time spent in another status in
 * between. From 08:30 to 17:00 at 100 an hour is 850. Without a machine or a readable start and
 * end the cost is 0.
 */
function machineCost(tenant: Tenant, { machineId, startDate, endDate }: ProductionOrder) {
  const [start, end] = [parseLocalTime(startDate), parseLocalTime(endDate)]
  if (!machineId || !start || !end) return 0
  const hours = (end.getTime() - start.getTime()) / 3_600_000
  return machines(tenant).get(machineId).hourlyRate * hours
}

/**
 * Uses `find` with fallbacks, because a recipe can be deleted once its orders are closed and those
 * must still be shown. The bom costs are for the planned quantity, even after completion.
 */
function view(tenant: Tenant, order: ProductionOrder) {
  const recipe = recipes(tenant).find(order.bomId)
  const runs = order.plannedQuantity / (recipe?.outputQuantity ?? 1)
  return {
    ...order,
    productName: products(tenant).find(order.productId)?.name,
    bomName: recipe?.name,
    machineName: machines(tenant).find(order.machineId ?? '')?.name,
    bomLaborCost: roundMoney((recipe?.laborCost ?? 0) * runs),
    bomOverheadCost: roundMoney((recipe?.overheadCost ?? 0) * runs),
    qualityPassed: !hasFailedCheck(tenant, order.id),
  }
}

/**
 * Resolves product, recipe and machine in the tenant's own tables before anything is stored.
 * Status isn't read from the body, so an edit can't change it; an omitted priority or note goes
 * back to its default.
 */
function read({ tenant, body }: Call): Wanted {
  const plannedQuantity = body.number('plannedQuantity')
  if (!(plannedQuantity > 0)) throw invalid("Planlanan miktar 0'dan büyük olmalıdır.")
  const machineId = body.textOrNull('machineId')
  return {
    productId: products(tenant).get(body.text('productId')).id,
    bomId: recipes(tenant).get(body.text('bomId')).id,
    machineId: machineId && machines(tenant).get(machineId).id,
    plannedQuantity,
    plannedStartDate: body.text('plannedStartDate'),
    plannedEndDate: body.text('plannedEndDate'),
    priority: body.number('priority', ProductionPriority.Normal),
    notes: body.text('notes', ''),
  }
}

feature({
  module: 'production',
  routes: [
    get('/production/orders', ({ tenant, query }) => {
      // Puts the newest orders first. The view is applied before the selection because the search
      // covers productName, which the stored order lacks.
      const rows = productionOrders(tenant)
        .all.toReversed()
        .map(order => view(tenant, order))
      return pageOf(selectRows(rows, query, { search: ['orderNo', 'productName'], date: 'plannedStartDate' }), query)
    }),
    get('/production/orders/:id', ({ tenant }, id) => ({ value: view(tenant, productionOrders(tenant).get(id)) })),
    post('/production/orders', call => ({
      value: view(call.tenant, makeOrder(call.tenant, { ...read(call), staffName: fullName(call.user) })),
    })),
    put('/production/orders/:id', (call, id) => {
      const order = productionOrders(call.tenant).get(id)
      if (!isOpen(order)) throw conflict('Kapanmış iş emri değiştirilemez.')
      const wanted = read(call)
      // The estimate depends on recipe, machine and quantity, so each edit recalculates it.
      Object.assign(order, wanted, { estimatedCost: estimate(call.tenant, wanted) })
    }),
    put('/production/orders/:id/status', ({ tenant, body }, id) => moveOrder(tenant, id, body.number('status'))),
    put('/production/orders/:id/complete', ({ tenant, body }, id) =>
      completeOrder(tenant, id, {
        producedQuantity: body.number('producedQuantity'),
        wasteQuantity: body.number('wasteQuantity', 0),
        extraLaborCost: body.number('extraLaborCost', 0),
        extraOverheadCost: body.number('extraOverheadCost', 0),
        notes: body.text('notes', ''),
      }),
    ),
    del('/production/orders/:id', ({ tenant }, id) => {
      if (productionOrders(tenant).get(id).status !== Status.Draft)
        throw conflict('Yalnızca taslak iş emirleri silinebilir.')
      productionOrders(tenant).remove(id)
    }),
  ],
})
