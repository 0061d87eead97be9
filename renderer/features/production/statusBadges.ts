/*
 * Builds the coloured status badges of the production screens. Each one pairs the labels of an
 * enum with a colour per status and goes through the same helper, so they share the text for an
 * unknown status.
 */
import {
  BOM_STATUS_LABELS,
  BomStatus,
  MACHINE_STATUS_LABELS,
  MachineStatus,
  PRODUCTION_ORDER_STATUS_LABELS,
  PRODUCTION_PLAN_STATUS_LABELS,
  PRODUCTION_PROCESS_STATUS_LABELS,
  ProductionOrderStatus,
  ProductionPlanStatus,
  ProductionProcessStatus,
  QUALITY_CHECK_RESULT_LABELS,
  QualityCheckResult,
} from '@/services/enums/production'
import { type BadgeTone, labelledPill } from '@/ui/ToneBadge'

/**
 * Both records use the same `Value` keys, so a status that has a label but no tone doesn't
 * compile. The fallback label covers numbers outside the enum, which can still arrive at run time.
 */
const badge = <Value extends number>(labels: Record<Value, string>, tones: Record<Value, BadgeTone>) =>
  labelledPill(labels, tones, { unknownLabel: () => 'Bilinmiyor' })

export const MachineStatusBadge = badge(MACHINE_STATUS_LABELS, {
  [MachineStatus.Active]: 'green',
  [MachineStatus.InMaintenance]: 'amber',
  [MachineStatus.OutOfService]: 'red',
  [MachineStatus.Retired]: 'gray',
})

export const BomStatusBadge = badge(BOM_STATUS_LABELS, {
  [BomStatus.Draft]: 'gray',
  [BomStatus.Active]: 'green',
  [BomStatus.Inactive]: 'red',
})

/**
 * Amber marks running work and orange a pause, so the two stay distinguishable in a list.
 */
export const OrderStatusBadge = badge(PRODUCTION_ORDER_STATUS_LABELS, {
  [ProductionOrderStatus.Draft]: 'gray',
  [ProductionOrderStatus.Planned]: 'blue',
  [ProductionOrderStatus.InProgress]: 'amber',
  [ProductionOrderStatus.Paused]: 'orange',
  [ProductionOrderStatus.Completed]: 'green',
  [ProductionOrderStatus.Cancelled]: 'red',
})

/**
 * Here green means active and blue completed, unlike orders, where completed is green. Colours
 * carry meaning within one badge, not across them.
 */
export const PlanStatusBadge = badge(PRODUCTION_PLAN_STATUS_LABELS, {
  [ProductionPlanStatus.Draft]: 'gray',
  [ProductionPlanStatus.Active]: 'green',
  [ProductionPlanStatus.Completed]: 'blue',
  [ProductionPlanStatus.Cancelled]: 'red',
})

export const ProcessStatusBadge = badge(PRODUCTION_PROCESS_STATUS_LABELS, {
  [ProductionProcessStatus.Pending]: 'gray',
  [ProductionProcessStatus.InProgress]: 'amber',
  [ProductionProcessStatus.Completed]: 'green',
  [ProductionProcessStatus.Skipped]: 'orange',
})

/**
 * A conditional pass shares its green with a full pass; the label alone tells them apart.
 */
export const CheckResultBadge = badge(QUALITY_CHECK_RESULT_LABELS, {
  [QualityCheckResult.Pending]: 'gray',
  [QualityCheckResult.Passed]: 'green',
  [QualityCheckResult.Failed]: 'red',
  [QualityCheckResult.ConditionallyPassed]: 'green',
})
