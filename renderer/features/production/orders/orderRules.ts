import type { ProductionOrder, ProductionOrderInput } from '@/services/api/production'
import {
  PRODUCTION_ORDER_TRANSITIONS,
  ProductionProcessStatus as ProcessStatus,
  ProductionOrderStatus as Status,
} from '@/services/enums/production'
import { parseLocalTime } from '@/utils/localTimes'
import { percentOf } from '@/utils/numbers'

/** Paused and cancelled orders have no tab of their own: they are listed under "Tümü". */
export const ORDER_TABS = [
  { key: 'all', label: 'Tümü', status: undefined },
  { key: 'draft', label: 'Taslak', status: Status.Draft },
  { key: 'planned', label: 'Planlandı', status: Status.Planned },
  { key: 'inprogress', label: 'Devam Ediyor', status: Status.InProgress },
  { key: 'completed', label: 'Tamamlandı', status: Status.Completed },
] as const
export type OrderTab = (typeof ORDER_TABS)[number]['key']

interface StatusStep<To> {
  label: string
  /** Undefined if it is the same as the label. */
  title?: string
  to: To
}

const STEP_LABELS: Partial<Record<Status, string>> = {
  [Status.Planned]: 'Planla',
  [Status.InProgress]: 'Başlat',
  [Status.Paused]: 'Duraklat',
  [Status.Cancelled]: 'İptal',
}

/** Buttons that change an order's status after a confirmation. Completing isn't among them, because it needs a form. */
export const orderSteps = (status: Status): StatusStep<Status>[] =>
  (PRODUCTION_ORDER_TRANSITIONS[status] ?? []).map(to =>
    status === Status.Paused ? { label: 'Devam', title: 'Devam Et', to } : { label: STEP_LABELS[to] ?? '', to },
  )

export const canComplete = (status: Status) => status === Status.InProgress
export const canEdit = (status: Status) => status < Status.Completed
export const canDelete = (status: Status) => status === Status.Draft

const SKIP: StatusStep<ProcessStatus> = { label: 'Atla', to: ProcessStatus.Skipped }

const PROCESS_STEPS: Partial<Record<ProcessStatus, StatusStep<ProcessStatus>[]>> = {
  [ProcessStatus.Pending]: [{ label: 'Başlat', to: ProcessStatus.InProgress }, SKIP],
  [ProcessStatus.InProgress]: [{ label: 'Tamamla', to: ProcessStatus.Completed }, SKIP],
}

export const processSteps = (status: ProcessStatus) => PROCESS_STEPS[status] ?? []

type Deadline = Pick<ProductionOrder, 'status' | 'plannedEndDate'>

/** Only planned and running orders count: drafts aren't expected yet, and orders are paused for a reason. */
export function isOverdue({ status, plannedEndDate }: Deadline, now = new Date()) {
  const end = parseLocalTime(plannedEndDate)
  return end !== null && end < now && (status === Status.Planned || status === Status.InProgress)
}

export const wastePercent = (produced: number, waste: number) => percentOf(waste, produced + waste)

export const END_BEFORE_START = 'Bitiş tarihi başlangıç tarihinden önce olamaz'

type OrderForm = Pick<
  ProductionOrderInput,
  'productId' | 'bomId' | 'plannedQuantity' | 'plannedStartDate' | 'plannedEndDate'
>

/** The first missing or invalid field, as text for the user. */
export function orderRefusal({ productId, bomId, plannedQuantity, plannedStartDate, plannedEndDate }: OrderForm) {
  if (!productId) return 'Ürün seçimi zorunludur'
  if (!bomId) return 'Reçete seçimi zorunludur'
  if (!(plannedQuantity > 0)) return "Planlanan miktar 0'dan büyük olmalıdır"
  if (!plannedStartDate) return 'Planlanan başlangıç tarihi zorunludur'
  if (!plannedEndDate) return 'Planlanan bitiş tarihi zorunludur'
  if (plannedEndDate < plannedStartDate) return END_BEFORE_START
}
