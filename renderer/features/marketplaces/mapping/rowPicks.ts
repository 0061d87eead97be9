import type { MappingUpsert, MarketplaceImportItem } from '@/services/api/marketplace'
import { mergeEdits } from '@/utils/mergeEdits'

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

/** Applies the choices among the rows `before` to the same rows as they are `now`. */
export const keptPicks = (
  chosen: Picks,
  before: readonly MarketplaceImportItem[],
  now: readonly MarketplaceImportItem[],
): Picks =>
  new Map(
    now.flatMap(item => {
      const { marketplaceProductId: id } = item
      const pick = chosen.get(id)
      const shown = before.find(({ marketplaceProductId }) => marketplaceProductId === id)
      return pick && shown ? [[id, mergeEdits(suggestedPick(shown), pick, suggestedPick(item))]] : []
    }),
  )
