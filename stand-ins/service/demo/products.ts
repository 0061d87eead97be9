/*
 * Turns a compact text table into typed product records and draws a placeholder picture for each
 * name. The rows are grouped by category in one string per category, and the parsing runs once,
 * when the module loads, so importers share the finished array. A new product needs just a new
 * row, but the order of its seven cells carries the meaning, as they are read by position. The
 * drawing function is independent of the table: it works from a name and a list position alone.
 */
import type { DemoCategory } from '../features/products/globalCatalog'

/** Ids of the products to which several features add records. */
export const DEMO_PRODUCT_IDS = {
  tea: 'cay',
  honey: 'bal',
  /** Stock below zero: it was sold although none was left. */
  oversold: 'sogan',
  /** Refused by a marketplace. */
  refused: 'defter',
}

/** `name | unit | purchase price | sale price | VAT | opening stock | minimum`, by category. */
const SHELVES: Partial<Record<DemoCategory, string>> = {
  food: `
    Kuru Fasulye 1 kg | Adet | 62 | 89.9 | 1 | 48 | 10
    Kırmızı Mercimek 1 kg | Adet | 48 | 69.9 | 1 | 60 | 10
    Nohut 1 kg | Adet | 55 | 79.9 | 1 | 35 | 10
    Baldo Pirinç 1 kg | Adet | 71 | 99.9 | 1 | 80 | 20
    Bulgur Pilavlık 1 kg | Adet | 27 | 39.9 | 1 | 8 | 12
    Makarna Burgu 500 g | Adet | 13.5 | 21.5 | 1 | 120 | 30
    Un 5 kg | Adet | 98 | 139.9 | 1 | 24 | 6
    Ayçiçek Yağı 5 lt | Adet | 265 | 339.9 | 1 | 18 | 6
    Sızma Zeytinyağı 1 lt | Adet | 240 | 329.9 | 1 | 22 | 5
    Domates Salçası 830 g | Adet | 52 | 79.9 | 1 | 40 | 10
    Beyaz Peynir | Kg | 185 | 259.9 | 1 | 12.5 | 5
    Kaşar Peyniri | Kg | 245 | 339.9 | 1 | 9.25 | 4
    Siyah Zeytin | Kg | 140 | 199.9 | 1 | 14 | 5
    Tuz İyotlu 750 g | Adet | 9 | 15.9 | 1 | 3 | 10
    Toz Şeker 1 kg | Adet | 33 | 44.9 | 1 | 70 | 20`,
  drinks: `
    Türk Kahvesi 100 g | Adet | 46 | 69.9 | 1 | 55 | 15
    Maden Suyu 6'lı | Paket | 31 | 47.5 | 10 | 40 | 10
    Vişne Nektarı 1 lt | Adet | 24 | 38.9 | 10 | 36 | 12
    Ayran 1 lt | Adet | 26 | 39.9 | 1 | 60 | 8
    Şalgam Suyu 1 lt | Adet | 21 | 34.9 | 10 | 15 | 6
    Ihlamur 40 g | Adet | 28 | 49.9 | 1 | 16 | 5
    Su 5 lt | Adet | 17 | 27.5 | 1 | 50 | 20`,
  cleaning: `
    Bulaşık Deterjanı 750 ml | Adet | 34 | 54.9 | 20 | 30 | 8
    Çamaşır Suyu 4 lt | Adet | 58 | 89.9 | 20 | 15 | 5
    Yüzey Temizleyici 2,5 lt | Adet | 72 | 114.9 | 20 | 4 | 6
    Kağıt Havlu 12'li | Paket | 118 | 169.9 | 20 | 26 | 6
    Tuvalet Kağıdı 32'li | Paket | 185 | 259.9 | 20 | 19 | 6
    Çöp Torbası 10'lu | Adet | 19 | 32.5 | 20 | 65 | 20`,
  kitchen: `
    Çay Bardağı 6'lı | Adet | 68 | 119.9 | 20 | 14 | 4
    Cezve Bakır | Adet | 210 | 349.9 | 20 | 6 | 2
    Saklama Kabı 3'lü | Adet | 88 | 149.9 | 20 | 21 | 5
    Streç Film 30 m | Adet | 31 | 52.9 | 20 | 33 | 10
    Alüminyum Folyo 10 m | Adet | 29 | 48.9 | 20 | 28 | 10`,
  care: `
    Zeytinyağlı Sabun 4'lü | Adet | 54 | 89.9 | 20 | 37 | 10
    Limon Kolonyası 400 ml | Adet | 76 | 124.9 | 20 | 23 | 6
    Diş Macunu 75 ml | Adet | 41 | 69.9 | 20 | 27 | 8
    Şampuan 500 ml | Adet | 83 | 134.9 | 20 | 17 | 5`,
  stationery: `
    Kurşun Kalem 12'li | Adet | 38 | 64.9 | 8 | 31 | 10
    Yapıştırıcı 21 g | Adet | 14 | 26.5 | 8 | 44 | 10
    Silgi | Adet | 6 | 12.5 | 8 | 90 | 20`,
}

/**
 * Trimming the block before the split removes the line break after the opening backtick, which
 * would otherwise yield a product with an empty name.
 */
export const SHELF_PRODUCTS = Object.entries(SHELVES).flatMap(([categoryId, rows]) =>
  rows
    .trim()
    .split('\n')
    .map(row => {
      // Just the bar separates cells, so commas and apostrophes in a name such as "Yüzey
      // Temizleyici 2,5 lt" are harmless.
      const [name = '', unit = '', ...numbers] = row.split('|').map(cell => cell.trim())
      // Missing cells become 0, but a cell that is no number becomes NaN, as the defaults replace
      // undefined alone. Decimals need a point: "12.5" gives an opening stock of 12.5.
      const [purchasePrice = 0, salePrice = 0, vatRate = 0, openingStock = 0, minStockLevel = 0] = numbers.map(Number)
      return { categoryId, name, unit, purchasePrice, salePrice, vatRate, openingStock, minStockLevel }
    }),
)

/** A drawn package: its colour and label tell the products of a list apart. */
export function packagePicture(name: string, index: number) {
  // Neighbours lie 47 degrees apart on the colour wheel: index 7 gives 329, index 8 wraps from 376
  // to 16.
  const hue = (index * 47) % 360
  // "Kuru Fasulye 1 kg" becomes KF, "Un 5 kg" becomes U5 and the single word "Silgi" just S.
  const initials = name
    .split(' ')
    .slice(0, 2)
    .map(word => word[0])
    .join('')
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200"><rect width="200" height="200" fill="hsl(${hue} 45% 92%)"/><rect x="74" y="24" width="52" height="22" rx="5" fill="hsl(${hue} 35% 38%)"/><rect x="48" y="42" width="104" height="136" rx="16" fill="hsl(${hue} 50% 55%)"/><rect x="48" y="82" width="104" height="60" fill="#fff"/><text x="100" y="125" font-family="sans-serif" font-size="38" font-weight="700" text-anchor="middle" fill="hsl(${hue} 45% 35%)">${initials}</text></svg>`
}
