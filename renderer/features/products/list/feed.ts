import { decodeText } from '@/utils/delimitedText'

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

/** Suppliers' feeds are often in an old Turkish encoding, which the file's first line usually names. */
export function decodeXml(bytes: ArrayBuffer): string {
  const firstLine = new TextDecoder('latin1').decode(bytes.slice(0, 200))
  const [, , encoding] = /^.{0,3}<\?xml[^>]*encoding=(["'])([\w-]+)\1/.exec(firstLine) ?? []
  try {
    if (encoding) return new TextDecoder(encoding).decode(bytes)
  } catch {
    // The browser doesn't know the encoding that the file names.
  }
  return decodeText(new Uint8Array(bytes))
}
