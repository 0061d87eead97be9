/*
 * Works out what one payer pays when a table's bill is split by chosen items, by a typed amount or
 * by a percentage. One form keeps the input of all three modes, and its mode decides which input
 * counts. The amount from splitAmount goes into splitRefusal, which gives the reason it can't be
 * paid, and toSplitRequest builds what is sent. The form is never changed in place: choosing
 * returns a new one.
 */
import type { SplitPaymentRequest } from '@/services/api/pos'
import { createErrorText } from '@/utils/apiErrors'
import { roundMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'
import type { BillLine } from './bill'

export interface SplitForm {
  mode: SplitPaymentRequest['splitMode']
  /** To pay now, by the line's id. */
  quantities: Readonly<Partial<Record<string, number>>>
  amount: number | null
  percentage: number | null
  payerName: string
}

export const EMPTY_SPLIT: SplitForm = { mode: 'items', quantities: {}, amount: null, percentage: null, payerName: '' }

/** What of a line is paid now: never more than is left of it. */
export const chosenQuantity = ({ id, unpaidQuantity }: BillLine, { quantities }: SplitForm) =>
  Math.min(unpaidQuantity, quantities[id] ?? 0)

/**
 * Brings the quantity into the range from 0 to what is unpaid: with 3 unpaid, 5 becomes 3 and -1
 * becomes 0.
 */
export const chooseQuantity = (form: SplitForm, { id, unpaidQuantity }: BillLine, quantity: number): SplitForm => ({
  ...form,
  quantities: { ...form.quantities, [id]: Math.min(unpaidQuantity, Math.max(0, finiteOrZero(quantity))) },
})

/**
 * Replaces the whole record, so a quantity kept for a line that isn't passed in is dropped.
 */
export const chooseAll = (form: SplitForm, lines: readonly BillLine[]): SplitForm => ({
  ...form,
  quantities: Object.fromEntries(lines.map(({ id, unpaidQuantity }) => [id, unpaidQuantity])),
})

export function splitAmount(form: SplitForm, lines: readonly BillLine[], remaining: number): number {
  if (form.mode === 'amount') return roundMoney(form.amount)
  // 25 percent of a remaining 200 is 25 / 100 * 200 = 50.
  if (form.mode === 'percentage') return roundMoney((finiteOrZero(form.percentage) / 100) * remaining)
  // Rounded once, after the sum, so that roundings of single lines can't add up.
  return roundMoney(lines.reduce((sum, line) => sum + line.unitPrice * chosenQuantity(line, form), 0))
}

/** The last kuruş may be typed too much. */
const isTooMuch = (amount: number, remaining: number) => roundMoney(amount - remaining) > 0.01

/**
 * Undefined means that the split can be paid. In percentage mode the typed percentage is judged,
 * not the amount.
 */
export function splitRefusal(form: SplitForm, amount: number, remaining: number): string | undefined {
  if (form.mode === 'items') return amount > 0 ? undefined : 'Lütfen ödenmesini istediğiniz ürünleri seçin'
  if (form.mode === 'percentage') {
    const percentage = finiteOrZero(form.percentage)
    return percentage > 0 && percentage <= 100 ? undefined : 'Yüzde 0 ile 100 arasında olmalıdır'
  }
  if (amount <= 0) return 'Geçerli bir tutar girin'
  // With 100 remaining, 100.01 still passes and 100.02 is refused.
  return isTooMuch(amount, remaining) ? 'Girilen tutar masanın kalanından fazla olamaz' : undefined
}

/**
 * Sends only the input of the current mode, since spreading false adds no field. Lines with
 * nothing chosen are left out, and a blank name becomes undefined.
 */
export const toSplitRequest = (
  { mode, amount, percentage, payerName, ...form }: SplitForm,
  lines: readonly BillLine[],
): Omit<SplitPaymentRequest, 'paymentMethod'> => ({
  splitMode: mode,
  ...(mode === 'items' && {
    items: lines
      .map(line => ({
        stockDocumentLineId: line.id,
        quantity: chosenQuantity(line, { ...form, mode, amount, percentage, payerName }),
      }))
      .filter(({ quantity }) => quantity > 0),
  }),
  ...(mode === 'amount' && { amount: amount ?? 0 }),
  ...(mode === 'percentage' && { percentage: percentage ?? 0 }),
  payerName: payerName.trim() || undefined,
})

export const splitPayErrorText = createErrorText({
  TABLE_NOT_FOUND: 'Masa bulunamadı.',
  NO_OPEN_DOCUMENTS: 'Masada açık adisyon yok.',
  LINE_NOT_ON_TABLE: 'Seçilen ürün bu masaya ait değil.',
  NOTHING_TO_SETTLE: 'Ödenecek kalem yok (seçilenler zaten ödenmiş).',
  INVALID_AMOUNT: 'Geçersiz tutar girdiniz.',
  AMOUNT_EXCEEDS_REMAINING: 'Girilen tutar masanın kalanından fazla olamaz.',
  INVALID_PERCENTAGE: 'Yüzde 0 ile 100 arasında olmalıdır.',
  INVALID_PAYMENT_METHOD: 'Geçersiz ödeme türü.',
  DOCUMENT_NOT_PAYABLE: 'Bu belge kasadan ödenemez.',
})
