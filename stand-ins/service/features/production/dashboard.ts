/*
 * Works out the production figures of a tenant afresh for each request, from the tables of orders,
 * machines and quality checks. Nothing is stored or changed.
 */
import { MachineStatus, ProductionOrderStatus, QualityCheckResult } from '@/services/enums/production'
import { turkeyDayOf } from '@/utils/days'
import { percentOf } from '@/utils/numbers'
import { feature, get } from '../../feature'
import type { Tenant } from '../../people'
import { machines } from './machines'
import { qualityChecks } from './orderSteps'
import { productionOrders } from './orders'

function summary(tenant: Tenant) {
  // The day in Turkey, since an order counts as completed today when its endDate text begins with
  // this date.
  const today = turkeyDayOf(new Date())
  const orders = productionOrders(tenant).all
  const all = machines(tenant).all
  const { Pending, Failed } = QualityCheckResult
  // Pending checks are left out of the quality rate. With ten checks, two of them pending and one
  // failed, the rate is 7 of 8, not 7 of 10.
  const decided = qualityChecks(tenant).all.filter(({ status }) => status !== Pending)
  return {
    activeOrders: orders.filter(({ status }) => status === ProductionOrderStatus.InProgress).length,
    completedToday: orders.filter(
      ({ status, endDate }) => status === ProductionOrderStatus.Completed && endDate?.startsWith(today),
    ).length,
    totalMachines: all.length,
    activeMachines: all.filter(({ status }) => status === MachineStatus.Active).length,
    inMaintenanceMachines: all.filter(({ status }) => status === MachineStatus.InMaintenance).length,
    qualityRate: percentOf(decided.filter(({ status }) => status !== Failed).length, decided.length),
  }
}

feature({ module: 'production', routes: get('/production/dashboard', ({ tenant }) => ({ value: summary(tenant) })) })
