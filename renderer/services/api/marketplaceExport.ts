import type { AttributeValueMode } from '../enums/marketplaces'

// What a marketplace wants to know of the business's products before it lists them.

interface ProductSample {
  productId: string
  name: string
  barcode?: string | null
}

export interface ExportReadiness {
  /** False where the marketplace takes no products from outside. */
  supported: boolean
  totalActiveProducts: number
  ready: number
  readySample?: ProductSample[]
  needCategoryMapping: number
  needCategoryMappingSample?: ProductSample[]
  needAttributes: number
  needAttributesSample?: ProductSample[]
  needBrandMapping: number
  needBrandMappingSample?: ProductSample[]
}

export interface MappingSaveResult {
  createdCount: number
  updatedCount: number
  errors?: string[] | null
}

/** Which of the marketplace's categories stands for one of ours. */
export interface CategoryMapping {
  ourCategoryId: string
  marketplaceCategoryId: number
  marketplaceCategoryName: string
  /** The names from the root down, joined with " > ". */
  marketplaceCategoryPath?: string | null
  isActive: boolean
}

export interface MarketplaceCategoryNode {
  id: number
  name: string
  /** Only these take products. They may have children all the same. */
  isLeaf: boolean
  children?: MarketplaceCategoryNode[] | null
}

export interface TaxonomyStatus {
  categoryCount: number
  lastSyncedAt?: string | null
}

export interface CategorySuggestion {
  ourCategoryId: string
  suggestedMarketplaceCategoryId: number
  suggestedMarketplaceCategoryName: string
  suggestedMarketplaceCategoryPath: string
}

/** A brand, a carrier or a listed value of the marketplace's own. */
export interface MarketplaceOption {
  id: number
  name: string
}

export interface CategoryAttribute {
  attributeId: number
  attributeName: string
  required: boolean
  /** A typed value will do. */
  allowCustom: boolean
  allowMultiple: boolean
  allowedValues: MarketplaceOption[]
  savedValueMode?: AttributeValueMode | null
  savedAttributeValueIds?: number[] | null
  savedCustomValue?: string | null
}

export interface CategoryAttributes {
  marketplaceCategoryName?: string | null
  attributes: CategoryAttribute[]
}

/** One value for all products of a category. */
export interface CategoryAttributeValue {
  ourCategoryId: string
  attributeId: number
  attributeName: string
  valueMode: AttributeValueMode
  attributeValueIds: number[]
  selectedValueNames: string[]
  customValue: string | null
  isRequired: boolean
}

export interface BrandMapping {
  /** As the business writes it. */
  ourBrandName: string
  marketplaceBrandId: number
  marketplaceBrandName: string
  isActive: boolean
}

export interface ExportBatch {
  offset: number
  limit: number
  cargoCompanyId: number
  /** Days. */
  deliveryDuration: number
}

export interface ExportItemResult {
  productId: string
  name: string
  barcode?: string | null
  /** "created", "updated", "skipped", "failed", "unverified", or one that came later. */
  status: string
  reason?: string | null
}

export interface ExportBatchResult {
  /** 0 or missing while the server doesn't know it. */
  total?: number | null
  processed: number
  hasMore: boolean
  created: number
  updated: number
  skippedNotReady: number
  failed: number
  unverified: number
  items?: ExportItemResult[] | null
}
