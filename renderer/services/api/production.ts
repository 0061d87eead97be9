import { queryOptions } from '@tanstack/react-query'
import type { DayRange } from '@/utils/days'
import type {
  BomStatus,
  MachineStatus,
  ProductionOrderStatus,
  ProductionPlanStatus,
  ProductionPriority,
  ProductionProcessStatus,
  QualityCheckResult,
} from '../enums/production'
import { get, getList, once, path, post, put, remove, unwrapped } from '../http/calls'
import { recordsAt } from '../http/records'
import { type AskedPage, fetchAll } from '../lists'

// Times are local, such as "2026-03-01T08:30", and are sent without a time zone. Amounts are in lira.

export interface MachineInput {
  code: string
  name: string
  description: string
  location: string
  status: MachineStatus
  hourlyRate: number
  capacity: number
  capacityUnit: string
  /** A day, as is `nextMaintenanceDate`. */
  lastMaintenanceDate: string | null
  nextMaintenanceDate: string | null
  notes: string
}

export interface ProductionMachine extends Partial<MachineInput> {
  id: string
  code: string
  name: string
  status: MachineStatus
}

/** A material that a recipe uses, with the quantity for one run. */
export interface BomLine {
  productId: string
  productName?: string | null
  quantity: number
  unit: string
  /** Percent. */
  wastePercentage: number
  notes: string
}

export interface BomInput {
  code: string
  name: string
  productId: string
  /** The quantity that one run produces. */
  outputQuantity: number
  outputUnit: string
  version: string
  status: BomStatus
  /** Duration of one run, in minutes. */
  estimatedTime: number
  laborCost: number
  overheadCost: number
  notes: string
  lines: BomLine[]
}

/** The recipe of a product. */
export interface BillOfMaterials extends Partial<BomInput> {
  id: string
  code: string
  name: string
  status: BomStatus
  productName?: string | null
  /** Used if `outputUnit` is undefined. */
  unit?: string | null
}

export interface ProductionOrderInput {
  productId: string
  bomId: string
  /** Equals `bomId`. Plans use this name for it. */
  billOfMaterialId: string
  /** Empty without a machine. */
  machineId: string
  plannedQuantity: number
  unit: string
  plannedStartDate: string
  plannedEndDate: string
  priority: ProductionPriority
  notes: string
}

/** An order to produce a quantity of a product. */
export interface ProductionOrder {
  id: string
  orderNo: string
  status: ProductionOrderStatus
  priority?: ProductionPriority
  productId: string
  productName?: string | null
  bomId: string
  bomName?: string | null
  machineId?: string | null
  machineName?: string | null
  staffName?: string | null
  plannedQuantity?: number
  producedQuantity?: number
  wasteQuantity?: number
  plannedStartDate?: string | null
  plannedEndDate?: string | null
  /** When the work actually began. `endDate` is its actual end. */
  startDate?: string | null
  endDate?: string | null
  estimatedCost?: number
  materialCost?: number
  laborCost?: number
  overheadCost?: number
  /** Sum of the three costs above. */
  actualCost?: number
  /** Labour cost of the planned quantity, computed from the recipe. Undefined in lists, as is `bomOverheadCost`. */
  bomLaborCost?: number
  bomOverheadCost?: number
  qualityPassed?: boolean | null
  notes?: string | null
}

export interface ProductionCompletion {
  producedQuantity: number
  wasteQuantity?: number
  /** Added to the labour cost from the recipe, as `extraOverheadCost` is to the overhead. */
  extraLaborCost?: number
  extraOverheadCost?: number
  notes?: string
}

export interface ProcessInput {
  name: string
  description?: string
  /** Position of the step in its work order. */
  processOrder: number
  /** In minutes, as are all durations below. */
  plannedDuration?: number
  notes?: string
}

/** One step of a work order. */
export interface ProductionProcess extends Partial<ProcessInput> {
  id: string
  status: ProductionProcessStatus
  duration?: number | null
  startDate?: string | null
  endDate?: string | null
}

export interface QualityCheckInput {
  checkName: string
  description?: string
  expectedValue?: string
  actualValue?: string
  notes?: string
  status: QualityCheckResult
}

export interface QualityCheck extends Partial<QualityCheckInput> {
  id: string
  /** Used if `checkName` is undefined. */
  name?: string | null
  status: QualityCheckResult
  checkDate?: string | null
  checkedBy?: string | null
}

export interface PlanInput {
  name: string
  description: string
  planStartDate: string
  planEndDate: string
  /** Typed by the user, as is `totalEstimatedCost`. Neither is computed from the plan's items. */
  totalPlannedQuantity: number
  totalEstimatedCost: number
  notes: string
}

export interface PlanItemInput {
  billOfMaterialId: string
  productId: string
  plannedQuantity: number
  unit: string
  machineId?: string
  /** From 1 to 10. */
  priority: number
}

interface PlanItem extends Partial<PlanItemInput> {
  id: string
  productName?: string | null
  bomName?: string | null
  machineName?: string | null
}

/** The production that a business plans for a period. */
export interface ProductionPlan extends Partial<PlanInput> {
  id: string
  name: string
  status: ProductionPlanStatus
  items?: PlanItem[]
}

export interface ProductionDashboardSummary {
  activeOrders?: number
  completedToday?: number
  totalMachines?: number
  activeMachines?: number
  inMaintenanceMachines?: number
  /** Percent. */
  qualityRate?: number
}

interface PageFilter extends AskedPage {
  search?: string
}

interface PeriodFilter extends PageFilter {
  /** Days, both included. */
  startDate?: string
  endDate?: string
}

export const productionMachinesApi = recordsAt<
  ProductionMachine,
  MachineInput,
  PageFilter & { status?: MachineStatus }
>('/production/machines')

export const billOfMaterialsApi = recordsAt<BillOfMaterials, BomInput, PageFilter>('/production/bom')

export const productionOrdersApi = {
  ...recordsAt<
    ProductionOrder,
    ProductionOrderInput,
    PeriodFilter & { status?: ProductionOrderStatus; machineId?: string }
  >('/production/orders'),
  updateStatus: (id: string, status: ProductionOrderStatus, idempotencyKey: string) =>
    put(path`/production/orders/${id}/status`, { status }, once(idempotencyKey)),
  complete: (id: string, data: ProductionCompletion, idempotencyKey: string) =>
    put(path`/production/orders/${id}/complete`, data, once(idempotencyKey)),
}

export const productionProcessesApi = {
  getByOrderId: (orderId: string) => getList<ProductionProcess>(path`/production/orders/${orderId}/processes`),
  create: (orderId: string, data: ProcessInput, idempotencyKey: string) =>
    post(path`/production/orders/${orderId}/processes`, data, once(idempotencyKey)),
  update: (id: string, data: ProcessInput) => put(path`/production/processes/${id}`, data),
  updateStatus: (id: string, status: ProductionProcessStatus) =>
    put(path`/production/processes/${id}/status`, { status }),
}

export const qualityChecksApi = {
  getByOrderId: (orderId: string) => getList<QualityCheck>(path`/production/orders/${orderId}/quality-checks`),
  create: (orderId: string, data: QualityCheckInput, idempotencyKey: string) =>
    post(path`/production/orders/${orderId}/quality-checks`, data, once(idempotencyKey)),
  update: (id: string, data: QualityCheckInput) => put(path`/production/quality-checks/${id}`, data),
}

export const productionPlansApi = {
  ...recordsAt<ProductionPlan, PlanInput, PeriodFilter & { status?: ProductionPlanStatus }>('/production/plans'),
  updateStatus: (id: string, status: ProductionPlanStatus) => put(path`/production/plans/${id}/status`, { status }),
  addItem: (id: string, data: PlanItemInput, idempotencyKey: string) =>
    post(path`/production/plans/${id}/items`, data, once(idempotencyKey)),
  removeItem: (itemId: string) => remove(path`/production/plan-items/${itemId}`),
  convertToOrders: (id: string, idempotencyKey: string) =>
    unwrapped(post<{ orderCount?: number }>(path`/production/plans/${id}/convert-to-orders`, {}, once(idempotencyKey))),
}

export const productionDashboardApi = {
  get: () => unwrapped(get<ProductionDashboardSummary>('/production/dashboard')),
}

const meta = { shows: ['production'] } as const

/** The current state of a record. Fetched each time its form opens, because the form sends the whole record back. */
const recordQuery =
  <Row>(kind: string, getById: (id: string) => Promise<Row>) =>
  (id: string) =>
    queryOptions({
      queryKey: [kind, id],
      queryFn: () => getById(id),
      meta,
      staleTime: Number.POSITIVE_INFINITY,
      gcTime: 0,
    })

export const machineQuery = recordQuery('production-machine', productionMachinesApi.getById)
export const bomQuery = recordQuery('production-recipe', billOfMaterialsApi.getById)
export const productionOrderQuery = recordQuery('production-order', productionOrdersApi.getById)
export const productionPlanQuery = recordQuery('production-plan', productionPlansApi.getById)

/** All machines of any status, for lists of choices. */
export const allMachinesQuery = () =>
  queryOptions({
    queryKey: ['production-machines-all'],
    queryFn: () => fetchAll((page, pageSize) => productionMachinesApi.getAll({ page, pageSize })),
    meta,
  })

/** All recipes of any status, for lists of choices. */
export const allBomsQuery = () =>
  queryOptions({
    queryKey: ['production-recipes-all'],
    queryFn: () => fetchAll((page, pageSize) => billOfMaterialsApi.getAll({ page, pageSize })),
    meta,
  })

/** All work orders of a period. An empty day leaves that end open. */
export const periodOrdersQuery = ({ startDate, endDate }: DayRange) =>
  queryOptions({
    queryKey: ['production-orders-of', startDate, endDate],
    queryFn: () =>
      fetchAll((page, pageSize) =>
        productionOrdersApi.getAll({
          startDate: startDate || undefined,
          endDate: endDate || undefined,
          page,
          pageSize,
        }),
      ),
    meta,
  })

export const recentOrdersQuery = () =>
  queryOptions({
    queryKey: ['production-orders-recent'],
    queryFn: async () => (await productionOrdersApi.getAll({ page: 1, pageSize: 10 })).items.slice(0, 10),
    meta,
  })

export const productionSummaryQuery = () =>
  queryOptions({
    queryKey: ['production-summary'],
    queryFn: async () => (await productionDashboardApi.get()) ?? {},
    meta,
  })

/** Always fetched again, as are the quality checks: colleagues at the machine add to both. */
export const processesQuery = (orderId: string) =>
  queryOptions({
    queryKey: ['production-processes', orderId],
    queryFn: () => productionProcessesApi.getByOrderId(orderId),
    meta,
    staleTime: 0,
  })

export const qualityChecksQuery = (orderId: string) =>
  queryOptions({
    queryKey: ['production-quality-checks', orderId],
    queryFn: () => qualityChecksApi.getByOrderId(orderId),
    meta,
    staleTime: 0,
  })
