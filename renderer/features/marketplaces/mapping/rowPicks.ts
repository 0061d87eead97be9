import type { MappingUpsert, MarketplaceImportItem } from '@/services/api/marketplace'

/** What somebody decided about one product of the marketplace. */
export interface RowPick {
  isSelected: boolean
  /** One of our products; empty for none. */
  productId: string
}

/** By the marketplace's id. */
export type Picks = ReadonlyMap<string, RowPick>

/** What the server matched is taken unless somebody objects. */
export const suggestedPick = ({ matchConfidence, suggestedOurProductId }: MarketplaceImportItem): RowPick => ({
  isSelected: matchConfidence !== 'none',
  productId: suggestedOurProductId ?? '',
})

export const isSaveable = ({ isSelected, productId }: RowPick) => isSelected && productId !== ''

/** A product that has a mapping keeps it, with another of ours behind it. */
export const toUpsert = (item: MarketplaceImportItem, { productId }: RowPick): MappingUpsert => ({
  id: item.existingMappingId ?? null,
  productId,
  platformProductId: item.marketplaceProductId,
  platformBarcode: item.marketplaceBarcode ?? null,
  platformStockCode: item.marketplaceStockCode ?? null,
})

/** Whether it may be none of ours, and so a new product. */
export const isUnmatched = (
  { matchConfidence, existingMappingId }: MarketplaceImportItem,
  { productId }: Pick<RowPick, 'productId'>,
) => matchConfidence === 'none' && !existingMappingId && productId === ''

/** Fresh rows begin with the server's suggestions; what somebody chose stays for those that still have no mapping. */
export const keptPicks = (chosen: Picks, items: readonly MarketplaceImportItem[]): Picks =>
  new Map(
    items.flatMap(({ marketplaceProductId: id, existingMappingId }) => {
      const pick = existingMappingId ? undefined : chosen.get(id)
      return pick ? [[id, pick]] : []
    }),
  )
