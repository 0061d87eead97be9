import type { MappingUpsert, MarketplaceImportItem } from '@/services/api/marketplace'

/** What somebody decided about one product of the marketplace. */
export interface RowPick {
  isSelected: boolean
  /** One of our products; empty for none. */
  productId: string
}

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

export const isUnmatched = ({ matchConfidence }: MarketplaceImportItem) => matchConfidence === 'none'
