/*
 * Filters the entries of an account and lays them out as a statement. Callers narrow the list with
 * selectEntries and pass the result to accountStatement, which keeps its order.
 */
import { formatTime } from '@/utils/dates'
import { turkeyDayOf } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { pdfDocument, workbook } from '../../officeFiles'

/** An entry of a customer's or a supplier's account. */
interface Entry {
  type: number
  typeName: string
  transactionDate: string
  description: string
  change: number
  balanceAfter: number
}

/** Entries of the requested type and days, both days included. */
export function selectEntries<E extends Entry>(entries: E[], query: URLSearchParams): E[] {
  const type = query.get('type')
  // Either pair of parameter names works. An empty fromDate or toDate still wins over the other
  // name and leaves that side open.
  const from = query.get('fromDate') ?? query.get('startDate')
  const to = query.get('toDate') ?? query.get('endDate')
  return entries.filter(entry => {
    // The limits are plain days, so the moment is reduced to its day before the texts are
    // compared.
    const day = turkeyDayOf(entry.transactionDate)
    return (!type || String(entry.type) === type) && (!from || day >= from) && (!to || day <= to)
  })
}

export function accountStatement(title: string, entries: Entry[], format: string | null) {
  const date = ({ transactionDate }: Entry) => formatTime(transactionDate, 'dd.MM.yyyy', { zone: 'turkey' })
  // Every other format, null included, gives the PDF. The workbook keeps amounts as numbers, while
  // the PDF prints them as text with their unit.
  if (format === 'excel')
    return workbook([
      ['Tarih', 'İşlem Tipi', 'Açıklama', 'Tutar', 'Bakiye'],
      ...entries.map(entry => [date(entry), entry.typeName, entry.description, entry.change, entry.balanceAfter]),
    ])
  const lira = (amount: number) => formatMoney(amount, { unit: 'TL' })
  return pdfDocument([
    title,
    '',
    ...entries.map(entry =>
      [date(entry), entry.typeName, lira(entry.change), `Bakiye ${lira(entry.balanceAfter)}`, entry.description].join(
        '   ',
      ),
    ),
  ])
}
