import { trimmedText } from '@/realtime/payloads'
import { fieldsOf, isRecord } from '@/utils/foreignData'
import { finiteOrZero } from '@/utils/numbers'
import {
  buildKitchenDocument,
  buildReceiptDocument,
  normalizeReceiptPayments,
  type PrintDocument,
  readPrintItems,
  readText,
} from '../documents'

// Print jobs of other devices, as the server hands them to a station.

type StationPrintKind = 'kitchen' | 'receipt'

export interface StationPrintJob {
  jobId: string
  printerSettingId: string
  kind: StationPrintKind
  /** Grows each time the server offers the job again. */
  attempt: number
}

function parseStationPrintKind(value: unknown): StationPrintKind | undefined {
  const kind = trimmedText(value).toLowerCase()
  if (kind === 'kitchen' || kind === '0') return 'kitchen'
  if (kind === 'receipt' || kind === '1') return 'receipt'
}

export function parseStationPrintJob(event: unknown): StationPrintJob | null {
  if (!isRecord(event)) return null
  const jobId = trimmedText(event.jobId)
  const printerSettingId = trimmedText(event.printerSettingId)
  const kind = parseStationPrintKind(event.kind)
  const { attempt } = event
  if (!jobId || !printerSettingId || !kind) return null
  const isCount = typeof attempt === 'number' && Number.isInteger(attempt) && attempt >= 0
  return { jobId, printerSettingId, kind, attempt: isCount ? attempt : 0 }
}

type StationPrintClaim =
  | {
      granted: true
      claimToken: string
      printerSettingId?: string
      kind?: StationPrintKind
      payload: unknown
    }
  | { granted: false; reason: string }

export function parseStationClaim(answer: unknown): StationPrintClaim {
  const fields = fieldsOf(answer)
  const claimToken = trimmedText(fields.claimToken)
  if (fields.granted !== true || !claimToken)
    return { granted: false, reason: readText(fields.reason) ?? 'not_granted' }
  return {
    granted: true,
    claimToken,
    printerSettingId: readText(fields.printerSettingId),
    kind: parseStationPrintKind(fields.kind),
    payload: fields.payload,
  }
}

/** Null for a document without lines. The date and heading stay as the other device sent them. */
export function buildStationDocument(kind: StationPrintKind, payload: unknown): PrintDocument | null {
  if (!isRecord(payload)) return null
  const items = readPrintItems(payload.items)
  if (items.length === 0) return null
  const ticket = {
    documentNo: readText(payload.documentNo) ?? '',
    tableNo: readText(payload.tableNo),
    items,
    totalAmount: finiteOrZero(payload.totalAmount),
    staffName: readText(payload.staffName),
    date: readText(payload.date),
  }
  if (kind === 'kitchen') return buildKitchenDocument(ticket)
  return buildReceiptDocument({
    ...ticket,
    storeName: readText(payload.storeName),
    paymentMethod: readText(payload.paymentMethod),
    payments: normalizeReceiptPayments(payload.payments),
  })
}
