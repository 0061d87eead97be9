import type { BomInput, BomLine } from '@/services/api/production'
import type { Product } from '@/services/api/products'

/** A material in the form. Fields that the form doesn't show are sent back unchanged. */
export interface DraftLine extends BomLine {
  key: number
}

let lastKey = 0

export const toDraftLines = (lines: readonly BomLine[]): readonly DraftLine[] =>
  lines.map(line => ({ ...line, key: ++lastKey }))

const NEW_LINE: BomLine = { productId: '', quantity: 1, unit: 'Adet', wastePercentage: 0, notes: '' }
export const newLine = (): DraftLine => ({ ...NEW_LINE, key: ++lastKey })

export const toBomLines = (lines: readonly DraftLine[]): BomLine[] => lines.map(({ key: _, ...line }) => line)

/** Another material brings its own unit. One that is typed while the first material is still being searched stays. */
export const withMaterial = (line: DraftLine, { id, name, unit }: Product): DraftLine => ({
  ...line,
  productId: id,
  productName: name,
  unit: !line.productId && line.unit !== NEW_LINE.unit ? line.unit : unit || 'Adet',
})

const isWhole = ({ productId, quantity, unit }: BomLine) => Boolean(productId && quantity > 0 && unit?.trim())

/** The first missing or invalid field, as text for the user. */
export function recipeRefusal(recipe: BomInput): string | undefined {
  const { code, name, productId, outputUnit, outputQuantity, lines } = recipe
  if (!code.trim()) return 'Reçete kodu zorunludur'
  if (!name.trim()) return 'Reçete adı zorunludur'
  if (!productId) return 'Ürün seçimi zorunludur'
  if (!outputUnit.trim()) return 'Çıktı birimi zorunludur'
  if (!(outputQuantity > 0)) return "Çıktı miktarı 0'dan büyük olmalıdır"
  if (lines.length === 0) return 'En az bir malzeme eklemelisiniz'
  if (!lines.every(isWhole)) return "Tüm malzeme satırlarında ürün seçili, miktar 0'dan büyük ve birim dolu olmalıdır"
  if (lines.some(({ wastePercentage }) => wastePercentage > 100)) return "Fire oranı %100'den büyük olamaz"
}
