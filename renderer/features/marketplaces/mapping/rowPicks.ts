import type { MappingUpsert, MarketplaceImportItem } from '@/services/api/marketplace'

/** The user's choice for one product of the marketplace. */
export interface RowPick {
  isSelected: boolean
  /** Id of our product; "" for none. */
  productId: string
}

/** By the marketplace's product id. */
export type Picks = ReadonlyMap<string, RowPick>

/** Products that the server has matched are selected from the start. */
export const suggestedPick = ({ matchConfidence, suggestedOurProductId }: MarketplaceImportItem): RowPick => ({
  isSelected: matchConfidence !== 'none',
  productId: suggestedOurProductId ?? '',
})

export const isSaveable = ({ isSelected, productId }: RowPick) => isSelected && productId !== ''

/** Changes an existing mapping instead of creating a second one for the same product. */
export const toUpsert = (item: MarketplaceImportItem, { productId }: RowPick): MappingUpsert => ({
  id: item.existingMappingId ?? null,
  productId,
  platformProductId: item.marketplaceProductId,
  platformBarcode: item.marketplaceBarcode ?? null,
  platformStockCode: item.marketplaceStockCode ?? null,
})

/** Whether the product probably isn't one of ours yet, and can be created. */
export const isUnmatched = (
  { matchConfidence, existingMappingId }: MarketplaceImportItem,
  { productId }: Pick<RowPick, 'productId'>,
) => matchConfidence === 'none' && !existingMappingId && productId === ''

/**
 * The choices that stay when the rows are fetched again: those for products that still have no mapping. All other rows
 * start with the server's suggestions.
 */
export const keptPicks = (chosen: Picks, items: readonly MarketplaceImportItem[]): Picks =>
  new Map(
    items.flatMap(({ marketplaceProductId: id, existingMappingId }) => {
      const pick = existingMappingId ? undefined : chosen.get(id)
      return pick ? [[id, pick]] : []
    }),
  )
