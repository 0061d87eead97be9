import { formatMoney } from '@/utils/money'
import { readNumber } from '@/utils/numbers'

/** The details of an order that are known when it arrives. */
export interface OrderDetails {
  /** The sales channel. */
  source?: string | null
  orderNo?: string | null
  table?: string | null
  customer?: string | null
  /** Lira, also as text: "1.234,50 TL". */
  amount?: string | number
  itemCount?: string | number
}

export interface DetailRow {
  label: string
  value: string
}

/** Counts an emoji as one sign and never cuts through it. */
function shorten(text: string, most: number): string {
  const signs = text.length > most ? Array.from(text) : []
  return signs.length > most ? `${signs.slice(0, most - 1).join('')}…` : text
}

const MOST_SIGNS_OF_ALERT = 200

export const clampOrderAlertText = (text: string) => shorten(text, MOST_SIGNS_OF_ALERT)

const clampDetailText = (text: string | null | undefined, most: number) =>
  shorten((text ?? '').replace(/\s+/g, ' ').trim(), most)

/** "1234,5" or "1234.5": a single comma or point is always the decimal mark. */
const PLAIN_NUMBER = /^[+-]?\d+([.,]\d+)?$/
/** "1.234,5" or "1,234.5" */
const GROUPED_NUMBER = /^[+-]?\d{1,3}((\.\d{3})+(,\d+)?|(,\d{3})+(\.\d+)?)$/

/** Sales channels write amounts in different ways. Null when the text isn't an amount. */
function parseAlertAmount(text: string): number | null {
  const written = text.trim().replace(/\s*(₺|TL)$/i, '')
  if (PLAIN_NUMBER.test(written)) return Number(written.replace(',', '.'))
  if (!GROUPED_NUMBER.test(written)) return null
  const [groupMark = ''] = /[.,]/.exec(written) ?? []
  return Number(written.replaceAll(groupMark, '').replace(',', '.'))
}

export function formatAlertAmount(amount: string | number | undefined): string {
  const lira = typeof amount === 'string' ? parseAlertAmount(amount) : readNumber(amount)
  return lira == null || Math.abs(lira) >= 1e15 ? '' : formatMoney(lira)
}

export function buildOrderAlertDetails(details: OrderDetails): DetailRow[] {
  const items = Math.trunc(readNumber(details.itemCount) ?? 0)
  const rows = [
    { label: 'Kaynak', value: clampDetailText(details.source, 40) },
    { label: 'Sipariş No', value: clampDetailText(details.orderNo, 40) },
    { label: 'Masa', value: clampDetailText(details.table, 60) },
    { label: 'Müşteri', value: clampDetailText(details.customer, 60) },
    { label: 'Tutar', value: formatAlertAmount(details.amount) },
    { label: 'Ürün', value: items > 0 ? `${items} kalem` : '' },
  ]
  return rows.filter(({ value }) => value)
}
