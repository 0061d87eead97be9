/*
 * Holds the rules of the receipt form: how drafts and their lines are built, merged, added up,
 * checked and turned into the server's input. A draft starts from newDraft or from draftOf for a
 * stored receipt, and the line builders supply further lines. Before a save, refuseDraft must
 * pass, and then toReceiptInput leaves out what is meant for the screen only.
 */
import type {
  JobDefinition,
  MaintenanceAppointmentDetail,
  ReceiptInput,
  ServiceReceipt,
} from '@/services/api/maintenance'
import type { Product } from '@/services/api/products'
import { toLocalIsoDate } from '@/utils/days'
import { documentAmounts } from '@/utils/lineAmounts'
import { mergeEdits } from '@/utils/mergeEdits'
import { textOrNone } from '../texts'

interface PricedLine {
  /**
   * Identifies the line within the page. It isn't sent to the server.
   */
  key: number
  /** Null while the field is empty. */
  quantity: number | null
  unitPrice: number | null
}

export interface LaborLine extends PricedLine {
  /** Undefined once the description was edited. */
  jobDefinitionId?: string
  description: string
}

export interface PartLine extends PricedLine {
  /**
   * Also the field by which mergeDraft matches part lines. Labour lines are matched by their
   * description.
   */
  productId: string
  productName: string
  /** Quantity on hand. Undefined if it isn't known. */
  stock?: number
  /** Cost of one piece for the business. */
  unitCost?: number | null
}

export interface ReceiptDraft {
  equipment?: { id: string; name: string; customerName: string }
  receiptDate: string
  notes: string
  labor: readonly LaborLine[]
  parts: readonly PartLine[]
}

/**
 * Shared by all drafts of the page and only ever counted up, so lines from different drafts don't
 * get the same key.
 */
let lastKey = 0
const newPricedLine = (unitPrice: number | null | undefined) => ({
  key: ++lastKey,
  quantity: 1,
  unitPrice: unitPrice ?? 0,
})

/**
 * Starts without a name and with a price of 0, so it is neither sent nor refused until the user
 * fills it in.
 */
export const freeLine = (): LaborLine => ({ ...newPricedLine(0), description: '' })

export const jobLine = ({ id, name, defaultPrice }: JobDefinition): LaborLine => ({
  ...newPricedLine(defaultPrice),
  jobDefinitionId: id,
  description: name,
})

/**
 * Stock and cost are for display and the profit estimate. toReceiptInput doesn't send them.
 */
export const partLine = ({ id, name, currentStock, purchasePrice, salePrice }: Product): PartLine => ({
  ...newPricedLine(salePrice),
  productId: id,
  productName: name,
  stock: currentStock,
  unitCost: purchasePrice,
})

export const newDraft = (appointment?: MaintenanceAppointmentDetail): ReceiptDraft => ({
  equipment: appointment && {
    id: appointment.equipmentId,
    name: appointment.equipmentName,
    customerName: appointment.customerName,
  },
  receiptDate: toLocalIsoDate(new Date()),
  notes: appointment?.notes ?? '',
  labor: (appointment?.jobs ?? []).map(({ jobDefinitionId, description, price }) => ({
    ...newPricedLine(price),
    jobDefinitionId: jobDefinitionId ?? undefined,
    description: description ?? '',
  })),
  parts: [],
})

/**
 * Each call hands out new keys, even for the same receipt, so a caller that renders the result
 * must keep it between renders.
 */
export const draftOf = (receipt: ServiceReceipt): ReceiptDraft => ({
  equipment: { id: receipt.equipmentId, name: receipt.equipmentName, customerName: receipt.customerName },
  receiptDate: receipt.receiptDate.slice(0, 10),
  notes: receipt.notes ?? '',
  labor: receipt.laborItems.map(({ jobDefinitionId, description, quantity, unitPrice }) => ({
    key: ++lastKey,
    jobDefinitionId: jobDefinitionId ?? undefined,
    description: description ?? '',
    quantity,
    unitPrice,
  })),
  parts: receipt.parts.map(part => ({ key: ++lastKey, ...part })),
})

/** Merges the edits made here into the receipt as a colleague may have changed it. */
export const mergeDraft = (shown: ReceiptDraft, typed: ReceiptDraft, now: ReceiptDraft) =>
  mergeEdits(shown, typed, now, { parts: 'productId', labor: 'description' })

const counted = ({ quantity, unitPrice }: PricedLine) => ({ quantity: quantity ?? 0, unitPrice: unitPrice ?? 0 })

/** In lira and unrounded, as the server adds it up. */
const worthOf = (lines: readonly PricedLine[]) => documentAmounts(lines.map(counted)).total

export const lineTotal = (line: PricedLine) => worthOf([line])

/**
 * One hour of labour at 500 and two parts at 150 that cost 100 each give 500, 300, a total of 800
 * and a cost of 200.
 */
export function receiptTotals({ labor, parts }: ReceiptDraft) {
  const [laborTotal, partsTotal] = [worthOf(labor), worthOf(parts)]
  // A part with an unknown cost counts as 0, which makes the estimated profit higher.
  const cost = worthOf(parts.map(part => ({ ...part, unitPrice: part.unitCost ?? 0 })))
  return { laborTotal, partsTotal, total: laborTotal + partsTotal, cost }
}

/**
 * A job from the list counts as named through its id. A free line needs a text that isn't just
 * spaces.
 */
const isNamed = ({ jobDefinitionId, description }: LaborLine) => Boolean(jobDefinitionId || description.trim())

/** Reason why the draft can't be saved. */
export function refuseDraft({ equipment, receiptDate, labor, parts }: ReceiptDraft): string | undefined {
  // The checks run in this order and the first reason found is returned. Undefined means that the
  // draft may be saved.
  if (!equipment) return 'Ekipman seçimi zorunludur'
  if (!receiptDate) return 'Fiş tarihi zorunludur'
  const named = labor.filter(isNamed)
  // Lines without a description aren't sent: one with a price would be missing from the bill.
  if (labor.some(line => !isNamed(line) && lineTotal(line) > 0)) return 'Ücretli işin açıklamasını yazın'
  if (named.length + parts.length === 0) return 'En az bir işçilik veya parça satırı ekleyin'
  // Refuses both an empty quantity and 0. Unnamed lines without a price aren't checked, because
  // they aren't sent.
  if ([...named, ...parts].some(({ quantity }) => !quantity)) return "Miktar 0'dan büyük olmalıdır"
}

/**
 * Must also cope with unfinished drafts, because the form calls it on each render to look for
 * edits. That is why missing equipment and empty numbers get fallback values here instead of
 * errors.
 */
export const toReceiptInput = ({ equipment, receiptDate, notes, labor, parts }: ReceiptDraft): ReceiptInput => ({
  equipmentId: equipment?.id ?? '',
  receiptDate,
  notes: textOrNone(notes),
  laborItems: labor.filter(isNamed).map(line => ({
    jobDefinitionId: line.jobDefinitionId,
    description: textOrNone(line.description),
    ...counted(line),
  })),
  parts: parts.map(line => ({ productId: line.productId, ...counted(line) })),
})
