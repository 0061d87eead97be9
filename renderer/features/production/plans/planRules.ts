import type { PlanInput, PlanItemInput } from '@/services/api/production'
import { ProductionPlanStatus as Status } from '@/services/enums/production'
import { formatLocalTime } from '@/utils/localTimes'
import { END_BEFORE_START } from '../orders/orderRules'

/** Only a draft can be changed, with its items. */
export const isDraft = (status: Status) => status === Status.Draft
/** The plan has no work orders yet: it can still be deleted or cancelled. */
export const isPending = (status: Status) => status === Status.Draft || status === Status.Active
export const canActivate = (status: Status, itemCount: number) => status === Status.Draft && itemCount > 0
export const canConvert = (status: Status, itemCount: number) => status === Status.Active && itemCount > 0

/** The first missing or invalid field, as text for the user. */
export function planRefusal({ name, planStartDate, planEndDate }: PlanInput) {
  if (!name.trim()) return 'Plan adı zorunludur'
  if (!planStartDate) return 'Başlangıç tarihi zorunludur'
  if (!planEndDate) return 'Bitiş tarihi zorunludur'
  if (planEndDate < planStartDate) return END_BEFORE_START
}

export function itemRefusal({ billOfMaterialId, plannedQuantity, unit }: Omit<PlanItemInput, 'productId'>) {
  if (!billOfMaterialId) return 'Reçete seçimi zorunludur'
  if (!(plannedQuantity > 0)) return "Miktar 0'dan büyük olmalıdır"
  if (!unit.trim()) return 'Birim alanı boş. Önce reçete seçin.'
}

export const planPeriod = ({ planStartDate, planEndDate }: Partial<PlanInput>) =>
  `${formatLocalTime(planStartDate)} - ${formatLocalTime(planEndDate)}`
