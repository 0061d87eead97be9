/**
 * Defines the codes for maintenance visits, their receipts and the kinds of equipment serviced,
 * each with a Turkish label table. Numbering starts at 1, so 0 is not a valid code in these enums.
 * `satisfies` ties the tables to the enums: a new member needs its label before the code compiles.
 */
export enum MaintenanceAppointmentStatus {
  Planned = 1,
  Completed = 2,
  Cancelled = 3,
  /** The customer or the equipment was out of reach. */
  NoAccess = 4,
}

export const MAINTENANCE_APPOINTMENT_STATUS_LABELS = {
  [MaintenanceAppointmentStatus.Planned]: 'Planlandı',
  [MaintenanceAppointmentStatus.Completed]: 'Tamamlandı',
  [MaintenanceAppointmentStatus.Cancelled]: 'İptal',
  [MaintenanceAppointmentStatus.NoAccess]: 'Ulaşılamadı',
} satisfies Record<MaintenanceAppointmentStatus, string>

/**
 * Codes 2 and 3 mean the same as for appointments, but 1 is Draft here and Planned there, and 4
 * has no receipt status.
 */
export enum MaintenanceReceiptStatus {
  Draft = 1,
  Completed = 2,
  Cancelled = 3,
}

export const MAINTENANCE_RECEIPT_STATUS_LABELS = {
  [MaintenanceReceiptStatus.Draft]: 'Taslak',
  [MaintenanceReceiptStatus.Completed]: 'Tamamlandı',
  [MaintenanceReceiptStatus.Cancelled]: 'İptal',
} satisfies Record<MaintenanceReceiptStatus, string>

/**
 * Other is 99, which leaves room for new kinds before it and keeps it last when the table's keys
 * are listed in ascending order.
 */
export enum MaintenanceEquipmentType {
  Lift = 1,
  Security = 2,
  AirConditioner = 3,
  HouseholdAppliance = 4,
  Electronics = 5,
  Generator = 6,
  FireSystem = 7,
  Other = 99,
}

export const MAINTENANCE_EQUIPMENT_TYPES = {
  [MaintenanceEquipmentType.Lift]: 'Asansör',
  [MaintenanceEquipmentType.Security]: 'Kamera/Güvenlik',
  [MaintenanceEquipmentType.AirConditioner]: 'Klima',
  [MaintenanceEquipmentType.HouseholdAppliance]: 'Beyaz Eşya',
  [MaintenanceEquipmentType.Electronics]: 'Elektronik',
  [MaintenanceEquipmentType.Generator]: 'Jeneratör',
  [MaintenanceEquipmentType.FireSystem]: 'Yangın Sistemi',
  [MaintenanceEquipmentType.Other]: 'Diğer',
} satisfies Record<MaintenanceEquipmentType, string>
