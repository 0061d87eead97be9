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

// Times are local, "2026-03-01T08:30", and travel without a zone. Amounts are in lira.

export interface MachineInput {
  code: string
  name: string
  description: string
  location: string
  status: MachineStatus
  hourlyRate: number
  capacity: number
  capacityUnit: string
  /** Days. */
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

/** What one run of a recipe takes of a material. */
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
  /** What one run yields. */
  outputQuantity: number
  outputUnit: string
  version: string
  status: BomStatus
  /** Minutes of one run. */
  estimatedTime: number
  laborCost: number
  overheadCost: number
  notes: string
  lines: BomLine[]
}

/** How a product is made. */
export interface BillOfMaterials extends Partial<BomInput> {
  id: string
  code: string
  name: string
  status: BomStatus
  productName?: string | null
  /** Where there is no `outputUnit`. */
  unit?: string | null
}

export interface ProductionOrderInput {
  productId: string
  bomId: string
  /** The same once more, under the name by which plans know it. */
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

/** The order to make so much of a product. */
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
  /** When the work really began and ended. */
  startDate?: string | null
  endDate?: string | null
  estimatedCost?: number
  materialCost?: number
  laborCost?: number
  overheadCost?: number
  /** The three together. */
  actualCost?: number
  /** What the recipe brings of the planned quantity's costs. Only a single order tells it. */
  bomLaborCost?: number
  bomOverheadCost?: number
  qualityPassed?: boolean | null
  notes?: string | null
}

export interface ProductionCompletion {
  producedQuantity: number
  wasteQuantity?: number
  /** On top of the recipe's. */
  extraLaborCost?: number
  extraOverheadCost?: number
  notes?: string
}

export interface ProcessInput {
  name: string
  description?: string
  /** Its place among the others. */
  processOrder: number
  /** Minutes, here and below. */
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
  /** Where there is no `checkName`. */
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
  /** Typed by the user, as the cost is: neither follows from the items. */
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

/** What a business means to make in a period. */
export interface ProductionPlan extends Partial<PlanInput> {
  id: string
  name: string
  status: ProductionPlanStatus
  items?: PlanItem[]
}

export interface ProductionSummary {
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
  updateStatus: (id: string, status: ProductionOrderStatus, idempotencyKey?: string) =>
    put(path`/production/orders/${id}/status`, { status }, once(idempotencyKey)),
  complete: (id: string, data: ProductionCompletion, idempotencyKey?: string) =>
    put(path`/production/orders/${id}/complete`, data, once(idempotencyKey)),
}

export const productionProcessesApi = {
  getByOrderId: (orderId: string) => getList<ProductionProcess>(path`/production/orders/${orderId}/processes`),
  create: (orderId: string, data: ProcessInput, idempotencyKey?: string) =>
    post(path`/production/orders/${orderId}/processes`, data, once(idempotencyKey)),
  update: (id: string, data: ProcessInput) => put(path`/production/processes/${id}`, data),
  updateStatus: (id: string, status: ProductionProcessStatus) =>
    put(path`/production/processes/${id}/status`, { status }),
}

export const qualityChecksApi = {
  getByOrderId: (orderId: string) => getList<QualityCheck>(path`/production/orders/${orderId}/quality-checks`),
  create: (orderId: string, data: QualityCheckInput, idempotencyKey?: string) =>
    post(path`/production/orders/${orderId}/quality-checks`, data, once(idempotencyKey)),
  update: (id: string, data: QualityCheckInput) => put(path`/production/quality-checks/${id}`, data),
}

export const productionPlansApi = {
  ...recordsAt<ProductionPlan, PlanInput, PeriodFilter & { status?: ProductionPlanStatus }>('/production/plans'),
  updateStatus: (id: string, status: ProductionPlanStatus) => put(path`/production/plans/${id}/status`, { status }),
  addItem: (id: string, data: PlanItemInput, idempotencyKey?: string) =>
    post(path`/production/plans/${id}/items`, data, once(idempotencyKey)),
  removeItem: (itemId: string) => remove(path`/production/plan-items/${itemId}`),
  convertToOrders: (id: string, idempotencyKey?: string) =>
    unwrapped(post<{ orderCount?: number }>(path`/production/plans/${id}/convert-to-orders`, {}, once(idempotencyKey))),
}

export const productionDashboardApi = {
  get: () => unwrapped(get<ProductionSummary>('/production/dashboard')),
}

const meta = { shows: ['production'] } as const

/** As it is now: for forms that send all of it back. */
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

/** All machines, whatever their status, to choose from. */
export const allMachinesQuery = () =>
  queryOptions({
    queryKey: ['production-machines-all'],
    queryFn: () => fetchAll((page, pageSize) => productionMachinesApi.getAll({ page, pageSize })),
    meta,
  })

/** All recipes, whatever their status, to choose from. */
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

/** Asked for at each opening, as the quality checks are: a colleague at the machine adds to them. */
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
