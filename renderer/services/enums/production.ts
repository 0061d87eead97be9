/**
 * Defines the codes used in manufacturing, for machines, bills of materials, work orders and their
 * steps, plans, priorities and quality checks, together with their Turkish labels. Work orders
 * also have a transition table, which decides the moves a user is offered from the current status.
 * The label tables and the transition table are both keyed by enum member, so a new member fails
 * to compile until it has its entries.
 */
export enum MachineStatus {
  Active = 0,
  InMaintenance = 1,
  OutOfService = 2,
  Retired = 3,
}

export const MACHINE_STATUS_LABELS = {
  [MachineStatus.Active]: 'Aktif',
  [MachineStatus.InMaintenance]: 'Bakımda',
  [MachineStatus.OutOfService]: 'Devre Dışı',
  [MachineStatus.Retired]: 'Emekli',
} satisfies Record<MachineStatus, string>

/**
 * Inactive is a separate state from Draft, so "not Active" covers two different cases, 0 and 2.
 */
export enum BomStatus {
  Draft = 0,
  Active = 1,
  Inactive = 2,
}

export const BOM_STATUS_LABELS = {
  [BomStatus.Draft]: 'Taslak',
  [BomStatus.Active]: 'Aktif',
  [BomStatus.Inactive]: 'Pasif',
} satisfies Record<BomStatus, string>

/**
 * By the transition table an order goes from Draft to Planned to InProgress, and can then switch
 * between InProgress and Paused. Cancelling is possible only from Draft or Planned: a Paused order
 * (3) leads back to InProgress (2) and nowhere else. Completed and Cancelled have empty lists, so
 * they are final.
 */
export enum ProductionOrderStatus {
  Draft = 0,
  Planned = 1,
  InProgress = 2,
  Paused = 3,
  Completed = 4,
  Cancelled = 5,
}

export const PRODUCTION_ORDER_STATUS_LABELS = {
  [ProductionOrderStatus.Draft]: 'Taslak',
  [ProductionOrderStatus.Planned]: 'Planlandı',
  [ProductionOrderStatus.InProgress]: 'Devam Ediyor',
  [ProductionOrderStatus.Paused]: 'Duraklatıldı',
  [ProductionOrderStatus.Completed]: 'Tamamlandı',
  [ProductionOrderStatus.Cancelled]: 'İptal',
} satisfies Record<ProductionOrderStatus, string>

/** The statuses to which a user can move a work order from each status. Completing one is a separate request. */
export const PRODUCTION_ORDER_TRANSITIONS: Record<ProductionOrderStatus, readonly ProductionOrderStatus[]> = {
  [ProductionOrderStatus.Draft]: [ProductionOrderStatus.Planned, ProductionOrderStatus.Cancelled],
  [ProductionOrderStatus.Planned]: [ProductionOrderStatus.InProgress, ProductionOrderStatus.Cancelled],
  [ProductionOrderStatus.InProgress]: [ProductionOrderStatus.Paused],
  [ProductionOrderStatus.Paused]: [ProductionOrderStatus.InProgress],
  [ProductionOrderStatus.Completed]: [],
  [ProductionOrderStatus.Cancelled]: [],
}

/**
 * The numbers rise with urgency, from Low at 0 to Urgent at 3, so sorting in descending order puts
 * urgent work first.
 */
export enum ProductionPriority {
  Low = 0,
  Normal = 1,
  High = 2,
  Urgent = 3,
}

export const PRODUCTION_PRIORITY_LABELS = {
  [ProductionPriority.Low]: 'Düşük',
  [ProductionPriority.Normal]: 'Normal',
  [ProductionPriority.High]: 'Yüksek',
  [ProductionPriority.Urgent]: 'Acil',
} satisfies Record<ProductionPriority, string>

/**
 * Not interchangeable with work order codes: 2 is Completed for a plan but InProgress for a work
 * order.
 */
export enum ProductionPlanStatus {
  Draft = 0,
  Active = 1,
  Completed = 2,
  Cancelled = 3,
}

export const PRODUCTION_PLAN_STATUS_LABELS = {
  [ProductionPlanStatus.Draft]: 'Taslak',
  [ProductionPlanStatus.Active]: 'Aktif',
  [ProductionPlanStatus.Completed]: 'Tamamlandı',
  [ProductionPlanStatus.Cancelled]: 'İptal',
} satisfies Record<ProductionPlanStatus, string>

/** Status of one step of a work order. */
export enum ProductionProcessStatus {
  Pending = 0,
  InProgress = 1,
  Completed = 2,
  /**
   * A skipped step is finished without being Completed, so a test for open steps has to exclude
   * both 2 and 3.
   */
  Skipped = 3,
}

export const PRODUCTION_PROCESS_STATUS_LABELS = {
  [ProductionProcessStatus.Pending]: 'Bekliyor',
  [ProductionProcessStatus.InProgress]: 'Devam Ediyor',
  [ProductionProcessStatus.Completed]: 'Tamamlandı',
  [ProductionProcessStatus.Skipped]: 'Atlandı',
} satisfies Record<ProductionProcessStatus, string>

/**
 * Passed and ConditionallyPassed are 1 and 3 with Failed between them, so test for the members and
 * not for a range.
 */
export enum QualityCheckResult {
  Pending = 0,
  Passed = 1,
  Failed = 2,
  ConditionallyPassed = 3,
}

export const QUALITY_CHECK_RESULT_LABELS = {
  [QualityCheckResult.Pending]: 'Bekliyor',
  [QualityCheckResult.Passed]: 'Geçti',
  [QualityCheckResult.Failed]: 'Kaldı',
  [QualityCheckResult.ConditionallyPassed]: 'Koşullu Geçti',
} satisfies Record<QualityCheckResult, string>
