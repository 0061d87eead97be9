/*
 * Turns the counts of doubled items into sentences for the scan result, where one item can count
 * in several of them.
 */
import type { MenuScanResult } from '@/services/api/menu'

/** Notes about items that were found twice. */
export function scanNotes({ duplicatesInScan, needsReview }: Pick<MenuScanResult, 'duplicatesInScan' | 'needsReview'>) {
  // An item without `reasons` counts by its single `reason`.
  const countOf = (code: string) =>
    needsReview.filter(({ reason, reasons = [reason] }) => reasons.includes(code)).length
  const notes: [count: number, text: string][] = [
    [duplicatesInScan, 'ürün birden fazla fotoğrafta göründüğü için tek ürün olarak eklendi.'],
    [
      countOf('NAME_CONFLICT'),
      'ürün menünüzde başka bir kategoride aynı adla bulunduğu için "Ad (Kategori)" olarak pasif eklendi; aynı ürünse silin.',
    ],
    [
      countOf('POSSIBLE_DUPLICATE'),
      'ürünün kategorisinde aynı ürün başka bir adla zaten olabileceği için pasif eklendi; kontrol edip aynıysa silin.',
    ],
  ]
  // `flatMap` drops the empty array, so a count of 0 leaves no note.
  return notes.flatMap(([count, text]) => (count > 0 ? `${count} ${text}` : []))
}
