import type { MenuComparisonRow, PlatformImportResult } from '@/services/api/courierIntegrations'
import { formatMoney } from '@/utils/money'
import { countsText } from '../countsText'

export const formatPlatformPrice = (price: number | null) => formatMoney(price, { missing: '-' })

/** Shown when the server doesn't say why there is no menu. */
export const UNSUPPORTED_TEXT = "Bu platformun menü API'si henüz desteklenmiyor."

export const importSummary = (result: PlatformImportResult) =>
  countsText([
    [result.imported, 'ürün aktarıldı'],
    [result.stockCardsCreated, 'stok kartı oluşturuldu'],
    [result.imagesImported, 'görsel indirildi'],
    [result.imagesFailed, 'görsel alınamadı'],
    [result.categoriesCreated, 'kategori eklendi'],
    [result.pricesUpdated, 'fiyat güncellendi'],
    [result.skipped, 'ürün atlandı (zaten var)'],
  ])

export const isMatched = ({ matchType }: MenuComparisonRow) => matchType === 'Exact' || matchType === 'Similar'

export function comparisonCounts(rows: readonly MenuComparisonRow[]) {
  const countOf = (type: MenuComparisonRow['matchType']) => rows.filter(({ matchType }) => matchType === type).length
  return {
    exact: countOf('Exact'),
    similar: countOf('Similar'),
    otherPrice: rows.filter(row => isMatched(row) && !row.priceEqual).length,
    missing: countOf('Missing'),
    platformOnly: countOf('PlatformOnly'),
  }
}
