/*
 * Declares the tables of the maintenance feature, each called with a tenant to reach that tenant's
 * rows. The object given to `table` holds a new row's defaults, and the row types are derived from
 * it, so a field added here appears in both. Records refer to each other by id: plans,
 * appointments and receipts to equipment, and equipment to a customer.
 */
import type { AppointmentJob } from '@/services/api/maintenance'
import {
  MaintenanceAppointmentStatus,
  MaintenanceEquipmentType,
  MaintenanceReceiptStatus,
} from '@/services/enums/maintenance'
import { type RowOf, table } from '../../tables'

/**
 * `isActive` set to false hides the row from the usual lists and keeps its history.
 */
export const equipment = table({
  customerId: '',
  name: '',
  equipmentType: MaintenanceEquipmentType.Other,
  brand: '',
  model: '',
  serialNo: '',
  location: '',
  installDate: '',
  warrantyEnd: '',
  notes: '',
  isActive: true,
})
export type Equipment = RowOf<typeof equipment>

/**
 * The casts widen the type, as a bare null default would not admit a number. `readPlan` sees to it
 * that at least one interval is set.
 */
export const plans = table({
  equipmentId: '',
  intervalMonths: null as number | null,
  intervalDays: null as number | null,
  nextDueDate: '',
  lastDoneDate: null as string | null,
  notifyDaysBefore: 7,
  notifyCustomerSms: false,
  isActive: true,
})
export type Plan = RowOf<typeof plans>

export const jobDefinitions = table({
  name: '',
  defaultDurationMinutes: null as number | null,
  defaultPrice: null as number | null,
  isActive: true,
})

export const appointments = table({
  equipmentId: '',
  planId: null as string | null,
  scheduledDate: '',
  startTime: '',
  endTime: '',
  staffId: null as string | null,
  notes: '',
  status: MaintenanceAppointmentStatus.Planned,
  jobs: [] as AppointmentJob[],
})
export type Appointment = RowOf<typeof appointments>

/**
 * `jobDefinitionId` is null for work typed in freely.
 */
interface LaborItem {
  jobDefinitionId: string | null
  description: string
  quantity: number
  unitPrice: number
}

interface Part {
  productId: string
  quantity: number
  unitPrice: number
  /** Cost of one piece for the business. */
  unitCost: number
}

/**
 * A receipt starts as a draft with no document; completing it sets both `status` and `documentId`.
 */
export const receipts = table({
  receiptNo: '',
  receiptDate: '',
  status: MaintenanceReceiptStatus.Draft,
  equipmentId: '',
  appointmentId: null as string | null,
  notes: '',
  laborItems: [] as LaborItem[],
  parts: [] as Part[],
  /** The sale that a completed receipt is booked as. */
  documentId: null as string | null,
})
export type Receipt = RowOf<typeof receipts>
