import type { StoreApi } from 'zustand'
import type { ExchangeRates } from '@/features/documentParts/documentLines'
import { EMPTY_LINE, type EnteredLine } from '@/features/documentParts/entryPrices'
import { StockDocumentType as Type } from '@/services/enums/stock'
import { keptForSession } from '@/services/keptForSession'
import { createFormStore, isFormBegun, type useForm } from '@/ui/useForm'
import type { StockDraftLine } from './DraftLines'

/** A purchase or a sale. */
interface StockEntry {
  /** Empty for today: the form may wait over midnight. */
  documentDate: string
  partyId: string
  warehouseId: string
  referenceNo: string
  description: string
  rates: ExchangeRates
  lines: readonly StockDraftLine[]
  /** The line that is being entered. */
  line: EnteredLine
}
export type EntryForm = ReturnType<typeof useForm<StockEntry>>

export const EMPTY_ENTRY: StockEntry = {
  documentDate: '',
  partyId: '',
  warehouseId: '',
  referenceNo: '',
  description: '',
  rates: { eur: 0, usd: 0 },
  lines: [],
  line: EMPTY_LINE,
}

interface Adjustment {
  productId: string
  documentType: string
  quantity: number | null
  /** Empty for today. */
  documentDate: string
  referenceNo: string
  description: string
  supplierId: string
  customerId: string
}

export const EMPTY_ADJUSTMENT: Adjustment = {
  productId: '',
  documentType: String(Type.AdjustmentIn),
  quantity: 1,
  documentDate: '',
  referenceNo: '',
  description: '',
  supplierId: '',
  customerId: '',
}

const WORK = { title: 'Alış Satış Stok', page: '/stock-movements', isOfBranch: true }

/** Half-filled forms are kept while the user visits another page. Purchase and sale are told apart by document type. */
export const entryDraft = keptForSession(
  () => createFormStore(EMPTY_ENTRY),
  form => isFormBegun(form) && WORK,
)
export const adjustmentDraft = keptForSession(
  () => createFormStore(EMPTY_ADJUSTMENT),
  form => isFormBegun(form) && WORK,
)

/** Drafts by the tab in which they are filled in. */
export const DRAFT_OF_TAB = {
  purchase: () => entryDraft(String(Type.Purchase)),
  sale: () => entryDraft(String(Type.Sale)),
  adjustment: adjustmentDraft,
}

const empty = <Form>(store: StoreApi<Form>) => store.setState(store.getInitialState(), true)

/** Clears the draft once its document is booked. */
export const emptyDraft = (documentType: Type) =>
  documentType === Type.Purchase || documentType === Type.Sale
    ? empty(entryDraft(String(documentType)))
    : empty(adjustmentDraft())
