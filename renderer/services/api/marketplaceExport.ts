import type { AttributeValueMode } from '../enums/marketplaces'

// Data that a marketplace requires before it lists the business's products.

interface ProductSample {
  productId: string
  name: string
  barcode?: string | null
}

export interface ExportReadiness {
  /** False if the marketplace doesn't accept products from outside. */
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

/** Links one of the business's categories to one of the marketplace's. */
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
  /** Whether products can be listed in the category. Such a category may still have children. */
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

/** An entry in one of the marketplace's own lists: a brand, a carrier or an attribute's value. */
export interface MarketplaceOption {
  id: number
  name: string
}

export interface CategoryAttribute {
  attributeId: number
  attributeName: string
  required: boolean
  /** Whether a typed value is accepted, besides `allowedValues`. */
  allowCustom: boolean
  allowMultiple: boolean
  allowedValues?: MarketplaceOption[]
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
  /** "created", "updated", "skipped", "failed", "unverified", or a newer status. */
  status: string
  reason?: string | null
}

export interface ExportBatchResult {
  /** Products in the whole run; 0 or null until the server has counted them. */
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
