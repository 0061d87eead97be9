import type { ExchangeRates } from '@/features/documentParts/documentLines'
import { type Currency, type EntryPrices, withForeign, withLira, withRate } from '@/features/documentParts/entryPrices'
import type { NewSupplierQuote, OfferLinePrices, OfferPrices, SupplierQuoteLine } from '@/services/api/quoteRequests'
import { mergeEdits } from '@/utils/mergeEdits'

/** The editable values of an offer's line. 0 and null mean that there is none. */
export interface OfferDraft {
  prices: EntryPrices
  rates: ExchangeRates
  vatRate: number | null
  deliveryDays: number | null
  notes: string
}

export const toOfferDraft = (line: OfferPrices): OfferDraft => ({
  prices: {
    lira: line.unitPrice ?? 0,
    eur: line.eurUnitPrice ?? 0,
    usd: line.usdUnitPrice ?? 0,
    typed: 'lira',
  },
  rates: { eur: line.eurExchangeRate ?? 0, usd: line.usdExchangeRate ?? 0 },
  vatRate: line.vatRate || null,
  deliveryDays: line.deliveryDays || null,
  notes: line.notes ?? '',
})

interface PriceRules {
  /** Decimals of a lira price that is calculated from a foreign one. */
  liraDecimals: number
  /** True if clearing a price doesn't change the others. */
  keepsOthers: boolean
}

export const STORED_OFFER: PriceRules = { liraDecimals: 2, keepsOthers: false }
export const NEW_OFFER: PriceRules = { liraDecimals: 4, keepsOthers: true }

/** Calculates the other prices from the typed one, by the line's exchange rates. */
export function withOfferPrice(
  { prices, rates }: OfferDraft,
  field: 'lira' | Currency,
  price: number | null,
  { liraDecimals, keepsOthers }: PriceRules,
): Partial<OfferDraft> {
  if (price === null && keepsOthers) return { prices: { ...prices, [field]: 0 } }
  if (field === 'lira') return { prices: withLira(prices, price ?? 0, rates) }
  return { prices: withForeign(prices, field, price ?? 0, rates, liraDecimals) }
}

export function withOfferRate(
  { prices, rates }: OfferDraft,
  currency: Currency,
  rate: number | null,
  { liraDecimals }: PriceRules,
): Partial<OfferDraft> {
  const changed = { ...rates, [currency]: rate ?? 0 }
  return { rates: changed, prices: withRate(prices, currency, changed, liraDecimals) }
}

const foreignPrices = ({ prices, rates }: OfferDraft) => ({
  eurExchangeRate: rates.eur || undefined,
  usdExchangeRate: rates.usd || undefined,
  eurUnitPrice: prices.eur || undefined,
  usdUnitPrice: prices.usd || undefined,
})

export const toStoredLine = (lineId: string, draft: OfferDraft): OfferLinePrices => ({
  lineId,
  unitPrice: draft.prices.lira,
  vatRate: draft.vatRate ?? 0,
  deliveryDays: draft.deliveryDays ?? 0,
  notes: draft.notes,
  ...foreignPrices(draft),
})

export interface TypedLine {
  offerId: string
  /** The stored line at the time of the last change here. */
  stored: OfferDraft
  draft: OfferDraft
  /** The draft of the last save. If its answer got lost, it may be stored. */
  tried?: OfferDraft
}

/** Typed values for the lines of all offers, by line id. They stay when the offers are fetched again. */
export type TypedLines = ReadonlyMap<string, TypedLine>

/** A colleague may have changed other fields of the line since it was last changed here. */
export function shownLine(line: SupplierQuoteLine, typed?: TypedLine): OfferDraft {
  const now = toOfferDraft(line)
  if (!typed) return now
  const { stored, draft, tried = draft } = typed
  // A value that was put back after the last save equals the stored one, but it is an edit all the same.
  return mergeEdits(tried, draft, mergeEdits(stored, draft, now))
}

export const withTyped = (
  typed: TypedLines,
  offerId: string,
  line: SupplierQuoteLine,
  change: Partial<OfferDraft>,
): TypedLines =>
  new Map(typed).set(line.id, {
    ...typed.get(line.id),
    offerId,
    stored: toOfferDraft(line),
    draft: { ...shownLine(line, typed.get(line.id)), ...change },
  })

/** To be called before an offer is saved. */
export const withTried = (typed: TypedLines, offerId: string): TypedLines =>
  new Map([...typed].map(([id, line]) => [id, line.offerId === offerId ? { ...line, tried: line.draft } : line]))

/** Without the lines whose typed values are all stored. */
export function withoutStored(typed: TypedLines, lines: readonly SupplierQuoteLine[]): TypedLines {
  const asSaved = (line: SupplierQuoteLine, typedLine?: TypedLine) =>
    JSON.stringify(toStoredLine(line.id, shownLine(line, typedLine)))
  const stored = lines.filter(line => typed.has(line.id) && asSaved(line, typed.get(line.id)) === asSaved(line))
  if (stored.length === 0) return typed
  const rest = new Map(typed)
  for (const { id } of stored) rest.delete(id)
  return rest
}

/** An import replaces the typed prices of its lines, and other typed values only where the file has some. */
export const withImported = (typed: TypedLines, items: readonly OfferLinePrices[]): TypedLines =>
  new Map(
    [...typed].map(([id, line]) => {
      const item = items.find(({ lineId }) => lineId === id)
      if (!item) return [id, line]
      const { prices, rates, vatRate, deliveryDays, notes } = line.stored
      const replaced = {
        prices,
        rates,
        ...(item.vatRate && { vatRate }),
        ...(item.deliveryDays && { deliveryDays }),
        ...(item.notes && { notes }),
      }
      return [id, { ...line, draft: { ...line.draft, ...replaced }, tried: undefined }]
    }),
  )

/** A line of an offer that isn't stored yet. */
export interface NewOfferLine {
  key: number
  productId: string
  productName: string
  quantity: number
  unit: string
  draft: OfferDraft
}

export const toNewLines = (lines: readonly NewOfferLine[]): NewSupplierQuote['lines'] =>
  lines.map(({ productId, quantity, unit, draft }) => ({
    productId,
    quantity,
    unit,
    unitPrice: draft.prices.lira || undefined,
    vatRate: draft.vatRate ?? undefined,
    deliveryDays: draft.deliveryDays ?? undefined,
    notes: draft.notes || undefined,
    ...foreignPrices(draft),
  }))
