/** The fields of a product that a feed may hold, in the order in which they are shown. */
export const FEED_MAPPING_FIELDS = {
  repeatingPath: 'Ürün Bloğu Yolu (repeatingPath)',
  name: 'Ürün Adı',
  productCode: 'Ürün/Stok Kodu',
  barcode: 'Barkod',
  salePrice: 'Satış Fiyatı',
  listPrice: 'Liste/Alış Fiyatı',
  stock: 'Stok',
  taxRate: 'KDV/Vergi',
  currency: 'Para Birimi',
  categoryPath: 'Kategori',
  brand: 'Marka',
  unit: 'Birim',
  description: 'Açıklama',
}

export const toImageTags = (typed: string) =>
  typed
    .split(',')
    .map(tag => tag.trim())
    .filter(Boolean)
