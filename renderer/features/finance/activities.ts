/*
 * Maps the number of an activity to a colour tone and an icon, and builds the filter choices from
 * the activity labels. Both lookups accept any number: an unlisted one still gets a tone from its
 * range, and a general icon. The filter entries take their tones from the same function, so a
 * filter and its activities agree in colour.
 */
import {
  Banknote,
  BookOpen,
  Boxes,
  Calendar,
  CalendarCheck,
  CalendarX,
  CircleX,
  ClipboardList,
  FileText,
  type LucideIcon,
  PencilLine,
  Receipt,
  ShoppingCart,
  Undo2,
  UserPlus,
  Wallet,
} from 'lucide-react'
import { ACTIVITY_LOG_TYPE_LABELS, ActivityLogType as Type } from '@/services/enums/finance'

type Tone = 'gray' | 'blue' | 'purple' | 'amber' | 'green' | 'indigo' | 'pink'

/** Numbers between the known types take the tone of the range that they fall into. */
const RANGES: [last: number, Tone][] = [
  [Type.ReportCard, 'blue'],
  [Type.SessionUse, 'purple'],
  [Type.StockDocumentCancelled, 'amber'],
  [Type.InvoiceCancelled, 'green'],
  [Type.StaffExpense, 'indigo'],
]

/**
 * The two exceptions come first because the range search would otherwise settle their tone.
 */
export function activityTone(type: number): Tone {
  if (type === Type.AccountCorrected) return 'indigo'
  if (type >= Type.OrderLineQuantity && type <= Type.ReceiptReversed) return 'amber'
  // The first range whose last number isn't below the type wins, so RANGES must stay in ascending
  // order. With SessionUse at 11, type 11 is purple and 12 falls through to amber. Numbers past
  // the last range are pink.
  return RANGES.find(([last]) => type <= last)?.[1] ?? 'pink'
}

const ICONS: Partial<Record<number, LucideIcon>> = {
  [Type.AppointmentCreated]: Calendar,
  [Type.AppointmentCompleted]: CalendarCheck,
  [Type.AppointmentCancelled]: CalendarX,
  [Type.NoShow]: CircleX,
  [Type.ReportCard]: ClipboardList,
  [Type.PackageSale]: BookOpen,
  [Type.SessionUse]: Banknote,
  [Type.ProductSale]: ShoppingCart,
  [Type.StockDocumentCreated]: Boxes,
  [Type.StockDocumentApproved]: Banknote,
  [Type.StockDocumentCancelled]: CircleX,
  [Type.InvoiceCreated]: Receipt,
  [Type.InvoiceCancelled]: CircleX,
  [Type.Transaction]: Wallet,
  [Type.StaffExpense]: Wallet,
  [Type.NewCustomer]: UserPlus,
  [Type.OrderLineQuantity]: ShoppingCart,
  [Type.OrderLineRemoved]: CircleX,
  [Type.ReceiptReversed]: Undo2,
  [Type.AccountCorrected]: PencilLine,
}

export const activityIcon = (type: number) => ICONS[type] ?? FileText

export const ALL_ACTIVITIES = -1

/**
 * Object.entries yields its keys as strings, hence the Number calls. The first entry sets gray
 * itself, as activityTone would give -1 the tone of the lowest range.
 */
export const ACTIVITY_FILTERS: { value: number; label: string; tone: Tone }[] = [
  { value: ALL_ACTIVITIES, label: 'Tümü', tone: 'gray' },
  ...Object.entries(ACTIVITY_LOG_TYPE_LABELS).map(([value, label]) => ({
    value: Number(value),
    label,
    tone: activityTone(Number(value)),
  })),
]
