/*
 * Translates a product between the server's shape, the form's fields and the input that is sent.
 * productFormValues fills gaps so that each field has a starting value, and toProductInput turns
 * blank optional texts back into null. createdProduct goes the other way after a save, combining
 * an untyped answer with what was sent. Two small checks on a category name and a SKU tell the
 * form what to show or lock.
 */
import type { Product, ProductInput } from '@/services/api/products'
import { filledText, isRecord } from '@/utils/foreignData'
import { readNumber } from '@/utils/numbers'
import { textOrNull } from '@/utils/text'

/** The form's fields. A number that may be left out is null then, so that 0 stays a value. */
export const productFormValues = (product?: Product) => ({
  name: product?.name ?? '',
  barcode: product?.barcode ?? '',
  sku: product?.sku ?? '',
  description: product?.description ?? '',
  categoryId: product?.categoryId ?? '',
  purchasePrice: product?.purchasePrice ?? 0,
  salePrice: product?.salePrice ?? 0,
  vatRate: product?.vatRate ?? 20,
  minStockLevel: product?.minStockLevel ?? 0,
  unit: product?.unit || 'Adet',
  trackStock: product?.trackStock ?? true,
  isActive: product?.isActive ?? true,
  images: product?.images ?? [],
  width: product?.width ?? null,
  height: product?.height ?? null,
  length: product?.length ?? null,
  grossWeight: product?.grossWeight ?? null,
  netWeight: product?.netWeight ?? null,
  boxQuantity: product?.boxQuantity ?? null,
  boxWidth: product?.boxWidth ?? null,
  boxHeight: product?.boxHeight ?? null,
  boxLength: product?.boxLength ?? null,
  packageQuantity: product?.packageQuantity ?? null,
  labelCount: product?.labelCount ?? null,
  expiryDate: product?.expiryDate?.split('T')[0] ?? '',
  eurPurchasePrice: product?.eurPurchasePrice ?? null,
  usdPurchasePrice: product?.usdPurchasePrice ?? null,
  eurSalePrice: product?.eurSalePrice ?? null,
  usdSalePrice: product?.usdSalePrice ?? null,
  brand: product?.brand ?? '',
  desi: product?.desi ?? null,
  supplierExternalId: product?.supplierExternalId ?? '',
  modelCode: product?.modelCode ?? '',
  supplierBrandId: product?.supplierBrandId ?? '',
  supplierCategoryId: product?.supplierCategoryId ?? '',
  supplierCategoryPath: product?.supplierCategoryPath ?? '',
  specCode: product?.specCode ?? '',
  currency: product?.currency ?? '',
  isDomestic: product?.isDomestic ?? false,
  showOnHome: product?.showOnHome ?? false,
  inDiscount: product?.inDiscount ?? false,
  productUrl: product?.productUrl ?? '',
  detailHtml: product?.detailHtml ?? '',
})

/**
 * Derived from the function, so a field added there is part of the form's type at once. Its
 * defaults replace missing values only: a stored vatRate of 0 stays 0, while a new product gets
 * 20. The unit is stricter, as an empty text also becomes 'Adet'. An expiry of
 * '2027-01-31T00:00:00' is cut at the T to '2027-01-31'.
 */
export type ProductFormValues = ReturnType<typeof productFormValues>

/**
 * The spread must come first, or it would overwrite the converted texts. Of these, ' Yamaç '
 * becomes 'Yamaç' and blanks become null. Fields that aren't named below pass unchanged: the name
 * ' Bal ' keeps its spaces, an empty sku stays an empty text, and a width of 0 or null stays what
 * it is.
 */
export const toProductInput = (values: ProductFormValues): ProductInput => ({
  ...values,
  expiryDate: textOrNull(values.expiryDate),
  brand: textOrNull(values.brand),
  supplierExternalId: textOrNull(values.supplierExternalId),
  modelCode: textOrNull(values.modelCode),
  supplierBrandId: textOrNull(values.supplierBrandId),
  supplierCategoryId: textOrNull(values.supplierCategoryId),
  supplierCategoryPath: textOrNull(values.supplierCategoryPath),
  specCode: textOrNull(values.specCode),
  currency: textOrNull(values.currency),
  productUrl: textOrNull(values.productUrl),
  detailHtml: textOrNull(values.detailHtml),
})

/** Whether products of a category have ingredients. Turkish capitals aren't handled: "GIDA" isn't recognised. */
export const isFoodCategory = (name = '') => /yiyecek|gıda|içecek|icecek/i.test(name)

/** The server makes up codes of this form; they can't be changed. */
export const hasGeneratedSku = (product?: Product) => product?.sku?.startsWith('SKU-') ?? false

/**
 * A product that was just created, with enough data to select it before the list is fetched again. Null without an id.
 */
export function createdProduct(created: unknown, sent: ProductInput): Product | null {
  // The answer is untyped, so its shape is checked before a field is read. Without a usable id the
  // product couldn't be selected.
  if (!isRecord(created) || !created.id) return null
  // An answer without a readable stock counts as 0. The same figure serves as current and
  // available stock.
  const currentStock = readNumber(created.currentStock) ?? 0
  // For most fields the server's answer wins and the sent value fills the gap. With 90 sent and
  // '95' answered, the price is 95; without a price in the answer it stays 90. The id becomes
  // text, so 57 gives '57', and the SKU is looked up under two spellings before the sent one is
  // used.
  return {
    id: String(created.id),
    name: filledText(created.name) ?? sent.name,
    sku: filledText(created.sku) ?? filledText(created.SKU) ?? sent.sku,
    barcode: filledText(created.barcode) ?? sent.barcode,
    categoryId: filledText(created.categoryId) ?? sent.categoryId,
    categoryName: filledText(created.categoryName) ?? '',
    purchasePrice: readNumber(created.purchasePrice) ?? sent.purchasePrice,
    salePrice: readNumber(created.salePrice) ?? sent.salePrice,
    vatRate: readNumber(created.vatRate) ?? sent.vatRate,
    minStockLevel: readNumber(created.minStockLevel) ?? sent.minStockLevel,
    unit: filledText(created.unit) ?? sent.unit,
    currentStock,
    availableStock: currentStock,
    trackStock: true,
    isActive: true,
    isLowStock: false,
  }
}
