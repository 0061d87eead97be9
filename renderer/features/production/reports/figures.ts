/*
 * Turns the production orders of a period into the numbers that the report tabs show.
 * `reportFigures` takes the list once, sums quantities and costs over it, derives the rates from
 * those sums and groups the orders by machine. The tabs receive the result as one object and do no
 * summing over orders themselves.
 */
import type { ProductionOrder } from '@/services/api/production'
import { ProductionOrderStatus as Status } from '@/services/enums/production'
import { groupBy } from '@/utils/lists'
import { parseLocalTime } from '@/utils/localTimes'
import { sumMoney } from '@/utils/money'
import { finiteOrZero, percentOf, roundTo } from '@/utils/numbers'
import { wastePercent } from '../orders/orderRules'

type Orders = readonly ProductionOrder[]
type Quantity = 'plannedQuantity' | 'producedQuantity' | 'wasteQuantity'
type Cost = 'estimatedCost' | 'actualCost' | 'materialCost' | 'laborCost' | 'overheadCost'

/**
 * A missing or non-finite quantity counts as 0, so one bad order can't turn the whole sum into
 * NaN. Rounding to 3 decimals removes binary noise: 0.1 + 0.2 becomes 0.3.
 */
const sumQuantity = (orders: Orders, field: Quantity) =>
  roundTo(
    orders.reduce((sum, order) => sum + finiteOrZero(order[field]), 0),
    3,
  )
const sumCost = (orders: Orders, field: Cost) => sumMoney(orders.map(order => order[field]))

const HOUR_MS = 3_600_000

/** 0 until the order has ended. */
function runningHours({ startDate, endDate }: ProductionOrder) {
  const [start, end] = [parseLocalTime(startDate), parseLocalTime(endDate)]
  // Both times must be present, otherwise the order adds nothing. 08:00 to 09:30 is 5,400,000 ms
  // and gives 1.5.
  return start && end ? (end.getTime() - start.getTime()) / HOUR_MS : 0
}

/**
 * Grouping goes by id, so two machines that share a name stay separate rows. The name is taken
 * from the first order of the group.
 */
const machineFigures = (orders: Orders) =>
  [...groupBy(orders, ({ machineId }) => machineId)].map(([id, own]) => ({
    id,
    name: own[0]?.machineName || 'Bilinmiyor',
    count: own.length,
    produced: sumQuantity(own, 'producedQuantity'),
    hours: own.reduce((sum, order) => sum + runningHours(order), 0),
  }))

/** From this part of the plan on, production is on target. */
const TARGET_SHARE = 0.9

/** All figures of the reports for one period. Cancelled and unfinished orders count in the sums too. */
export function reportFigures(orders: Orders) {
  const count = (status: Status) => orders.filter(order => order.status === status).length
  const completed = count(Status.Completed)
  // Just an explicit `false` is a failure. A completed order without a quality result lands in
  // `passed`, which is `completed - failed`.
  const failed = orders.filter(order => order.status === Status.Completed && order.qualityPassed === false).length
  const planned = sumQuantity(orders, 'plannedQuantity')
  const produced = sumQuantity(orders, 'producedQuantity')
  const waste = sumQuantity(orders, 'wasteQuantity')
  const actualCost = sumCost(orders, 'actualCost')
  // Reads `actualCost` as the base of its percentage, so that sum has to be computed before this
  // is called.
  const part = (field: Cost) => {
    const cost = sumCost(orders, field)
    return { cost, percent: percentOf(cost, actualCost) }
  }
  // The checks for more than 0 keep a period without plan or output from dividing by zero: it is
  // off target and its unit cost is 0. With 100 planned, 90 produced is on target and 89 is not.
  return {
    total: orders.length,
    completed,
    inProgress: count(Status.InProgress),
    cancelled: count(Status.Cancelled),
    planned,
    produced,
    waste,
    yieldPercent: percentOf(produced, planned),
    isOnTarget: planned > 0 && produced / planned >= TARGET_SHARE,
    wastePercent: wastePercent(produced, waste),
    passed: completed - failed,
    failed,
    qualityPercent: percentOf(completed - failed, completed),
    estimatedCost: sumCost(orders, 'estimatedCost'),
    actualCost,
    costPerUnit: produced > 0 ? actualCost / produced : 0,
    material: part('materialCost'),
    labor: part('laborCost'),
    overhead: part('overheadCost'),
    machines: machineFigures(orders),
  }
}
/**
 * Derived from the return value, so a figure that is renamed or removed above shows up as a type
 * error in the tabs.
 */
export type ReportFigures = ReturnType<typeof reportFigures>
