import { escapeHtml } from './markup'

/** Shared by the receipt pages of both processes: the chosen font, the printed width, and rows with unbroken amounts. */

export const RECEIPT_FONT_FAMILIES = {
  monospace: { label: 'Sabit Genişlik (Varsayılan)', css: 'monospace' },
  sans: { label: 'Düz (Arial)', css: 'Arial, Helvetica, sans-serif' },
  serif: { label: 'Tırnaklı (Georgia)', css: "Georgia, 'Times New Roman', serif" },
  condensed: { label: 'Dar (Arial Narrow)', css: "'Arial Narrow', 'Liberation Sans Narrow', Arial, sans-serif" },
}

export const DEFAULT_RECEIPT_FONT_SIZE_PX = 13
export const MIN_RECEIPT_FONT_SIZE_PX = 8
export const MAX_RECEIPT_FONT_SIZE_PX = 30

/** The receipt font in the restaurant's settings. */
export interface ReceiptFont {
  fontFamily?: string
  fontSizePx?: number
  bold?: boolean
}

export function clampReceiptFontSize(value: unknown): number {
  const size = typeof value === 'string' || typeof value === 'number' ? Number(value) : 0
  if (!Number.isFinite(size) || size <= 0) return DEFAULT_RECEIPT_FONT_SIZE_PX
  return Math.min(Math.max(Math.round(size), MIN_RECEIPT_FONT_SIZE_PX), MAX_RECEIPT_FONT_SIZE_PX)
}

type ReceiptFontFamily = keyof typeof RECEIPT_FONT_FAMILIES

const isFontFamily = (key: string): key is ReceiptFontFamily => Object.hasOwn(RECEIPT_FONT_FAMILIES, key)

export function normalizeReceiptFontFamily(family: unknown): ReceiptFontFamily {
  const key = String(family ?? '')
    .trim()
    .toLowerCase()
  return isFontFamily(key) ? key : 'monospace'
}

/** CSS values of a font; defaults replace invalid settings. Pages multiply all their font sizes by `scale`. */
export const receiptType = ({ fontFamily, fontSizePx, bold }: { [Name in keyof ReceiptFont]?: unknown }) => ({
  family: RECEIPT_FONT_FAMILIES[normalizeReceiptFontFamily(fontFamily)].css,
  scale: clampReceiptFontSize(fontSizePx) / DEFAULT_RECEIPT_FONT_SIZE_PX,
  weight: bold === true ? 'bold' : 'normal',
})

/**
 * Style of every receipt page. Paper that isn't 58 mm wide counts as 80 mm.
 *
 * A print head is narrower than its paper, and drivers report the width of either one as the page. The text keeps within
 * the head: it stands in the middle of a page as wide as the paper, and fills a page as wide as the head.
 *
 * In a row with a name and an amount, the name wraps over as many lines as it needs. The amount stands at the right of
 * the last line, or alone below it. An amount that is too wide for the paper gets a smaller font.
 */
export function paperStyle(paperWidth: unknown) {
  const [paperMm, headMm] = paperWidth === 58 ? [58, 48] : [80, 72]
  return `
@page { margin: 0 }
html { max-width: ${paperMm}mm }
body { max-width: ${headMm}mm; margin: 0 auto }
.row { display: flow-root; padding-left: min(3ch, 5mm); text-indent: max(-3ch, -5mm) }
.amount { white-space: nowrap; font-size: min(1em, ${headMm}mm / (var(--length) * 0.72)) }
.row > .amount { float: right; margin-left: 1ch; text-indent: 0 }`
}

/** Must come after the name in its row: otherwise the amount stands on the name's first line. */
export const amountHtml = (amount: string) =>
  `<span class="amount" style="--length: ${amount.length}">${escapeHtml(amount)}</span>`
