/*
 * Groups intended production into plans whose items later become production orders. A plan starts
 * as a draft, the only state in which items can be added or removed; movePlan activates or cancels
 * it, and convertPlan turns an active plan into orders and completes it. isNeeded looks across
 * open orders and plans so that recipes still in use aren't deleted. This module, orders and
 * recipes import one another in a circle, so they use each other's exports only inside functions
 * that run after loading.
 */
import { ProductionOrderStatus, ProductionPriority, ProductionPlanStatus as Status } from '@/services/enums/production'
import { del, feature, get, post, put } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { resource } from '../../resources'
import { type RowOf, table } from '../../tables'
import { products } from '../products/products'
import { machines } from './machines'
import { isOpen, makeOrder, productionOrders } from './orders'
import { recipes } from './recipes'

export const productionPlans = table({
  name: '',
  description: '',
  planStartDate: '',
  planEndDate: '',
  totalPlannedQuantity: 0,
  totalEstimatedCost: 0,
  notes: '',
  status: Status.Draft,
})
type ProductionPlan = RowOf<typeof productionPlans>

/**
 * Items live in their own table and point to their plan by planId. bomId and machineId are named
 * as on orders, which lets isNeeded run one test over both.
 */
export const planItems = table({
  planId: '',
  productId: '',
  bomId: '',
  machineId: null as string | null,
  plannedQuantity: 1,
  unit: '',
  /** From 1 to 10. */
  priority: 1,
})

const itemsOf = (tenant: Tenant, planId: string) => planItems(tenant).all.filter(item => item.planId === planId)

/** Whether an open order or plan still needs the recipe or machine for which `names` tests. */
export function isNeeded(tenant: Tenant, names: (work: { bomId: string; machineId: string | null }) => boolean) {
  // Items of a converted plan no longer count, but by then the orders made from them do, until
  // those close in turn.
  const openPlans = productionPlans(tenant).all.filter(({ status }) => status < Status.Completed)
  const open = [...productionOrders(tenant).all.filter(isOpen), ...openPlans.flatMap(({ id }) => itemsOf(tenant, id))]
  return open.some(names)
}

/**
 * Fetches the plan and refuses it unless its status is among the allowed ones. Callers use it as
 * the guard before they change anything.
 */
function planIn(tenant: Tenant, id: string, ...allowed: Status[]) {
  const plan = productionPlans(tenant).get(id)
  if (!allowed.includes(plan.status)) throw conflict('Plan bu işlem için uygun durumda değil.')
  return plan
}

/**
 * Activation needs a draft; cancelling accepts a draft or an active plan. Any other target is
 * refused, so only convertPlan can complete a plan.
 */
export function movePlan(tenant: Tenant, id: string, status: Status) {
  const plan =
    status === Status.Active ? planIn(tenant, id, Status.Draft) : planIn(tenant, id, Status.Draft, Status.Active)
  if (status !== Status.Active && status !== Status.Cancelled) throw conflict('Plan bu duruma elle geçirilemez.')
  // Items can't be added after activation, so an empty active plan could never yield an order.
  if (status === Status.Active && itemsOf(tenant, id).length === 0) throw conflict('Kalemsiz plan aktifleştirilemez.')
  plan.status = status
}

/** Plan items have priorities up to 10, work orders only up to "Acil". */
const toOrderPriority = (priority: number) => Math.min(priority, ProductionPriority.Urgent)

/**
 * Makes one order per item, all with the plan's dates and already in status Planned rather than
 * Draft. An item priority of 8 is capped to the order maximum of 3.
 */
export function convertPlan(tenant: Tenant, id: string, staffName = '') {
  const plan = planIn(tenant, id, Status.Active)
  const orders = itemsOf(tenant, id).map(({ productId, bomId, machineId, plannedQuantity, priority }) =>
    makeOrder(tenant, {
      productId,
      bomId,
      machineId,
      plannedQuantity,
      priority: toOrderPriority(priority),
      plannedStartDate: plan.planStartDate,
      plannedEndDate: plan.planEndDate,
      status: ProductionOrderStatus.Planned,
      staffName,
    }),
  )
  // A second conversion now fails in planIn, which keeps a plan from producing its orders twice.
  plan.status = Status.Completed
  return { orderCount: orders.length }
}

/**
 * Names are looked up on reading and may be undefined, since a completed plan doesn't keep its
 * recipe from being deleted.
 */
const detail = (tenant: Tenant, plan: ProductionPlan) => ({
  ...plan,
  items: itemsOf(tenant, plan.id).map(item => ({
    ...item,
    productName: products(tenant).find(item.productId)?.name,
    bomName: recipes(tenant).find(item.bomId)?.name,
    machineName: machines(tenant).find(item.machineId ?? '')?.name,
  })),
})

feature({
  module: 'production',
  routes: [
    get('/production/plans', ({ tenant, query }) => {
      const rows = productionPlans(tenant).all.toReversed()
      return pageOf(selectRows(rows, query, { search: ['name'], date: 'planStartDate' }), query)
    }),
    get('/production/plans/:id', ({ tenant }, id) => ({ value: detail(tenant, productionPlans(tenant).get(id)) })),
    resource('/production/plans', productionPlans, {
      only: ['create', 'update', 'remove'],
      // Stricter than removal below, which also lets active plans through.
      check({ status }) {
        if (status !== Status.Draft) throw conflict('Yalnızca taslak planlar değiştirilebilir.')
      },
      // Called only for its refusal; `void` drops the plan it returns.
      beforeRemove: ({ id }, { tenant }) => void planIn(tenant, id, Status.Draft, Status.Active),
    }),
    put('/production/plans/:id/status', ({ tenant, body }, id) => movePlan(tenant, id, body.number('status'))),
    post('/production/plans/:id/items', ({ tenant, body }, id) => {
      // The product is taken from the recipe instead of the request, so an item can't pair a
      // recipe with another product.
      const recipe = recipes(tenant).get(body.text('billOfMaterialId'))
      const machineId = body.textOrNull('machineId')
      const plannedQuantity = body.number('plannedQuantity')
      if (!(plannedQuantity > 0)) throw invalid("Miktar 0'dan büyük olmalıdır.")
      // planIn runs while the arguments are built, so a plan that isn't a draft is refused before
      // the item is added.
      planItems(tenant).add({
        planId: planIn(tenant, id, Status.Draft).id,
        bomId: recipe.id,
        productId: recipe.productId,
        machineId: machineId && machines(tenant).get(machineId).id,
        plannedQuantity,
        unit: body.text('unit'),
        priority: body.number('priority', 1),
      })
    }),
    del('/production/plan-items/:id', ({ tenant }, id) => {
      // Finds the plan through the item. Refusing active plans here also keeps them from losing
      // their last item.
      planIn(tenant, planItems(tenant).get(id).planId, Status.Draft)
      planItems(tenant).remove(id)
    }),
    post('/production/plans/:id/convert-to-orders', ({ tenant, user }, id) => ({
      value: convertPlan(tenant, id, fullName(user)),
    })),
  ],
})
