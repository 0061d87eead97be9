import { formatQuantity } from '@/features/payments/order'
import { type Column, DataTable } from '@/ui/DataTable'
import { ShareBar } from '@/ui/ShareBar'
import type { CategoryReportRow } from './figures'
import { formatReportTl, percentOf } from './report'

const COLOURS = [
  'bg-blue',
  'bg-green',
  'bg-purple',
  'bg-orange',
  'bg-pink',
  'bg-teal',
  'bg-amber',
  'bg-red',
  'bg-indigo',
  'bg-sky',
]

interface Row extends CategoryReportRow {
  colour?: string
  percent: number
}

/** Pieces sold and revenue by menu category. */
export function CategoryTable({ categories }: { categories: readonly CategoryReportRow[] }) {
  const sumOf = (field: 'quantity' | 'revenue') => categories.reduce((sum, category) => sum + category[field], 0)
  const revenue = sumOf('revenue')
  const mostRevenue = Math.max(...categories.map(category => category.revenue))
  const total: Row = { category: 'Toplam', quantity: sumOf('quantity'), revenue, percent: 100 }
  const rows = categories.map((category, index) => ({
    ...category,
    colour: COLOURS[index % COLOURS.length],
    percent: percentOf(category.revenue, revenue),
  }))
  const columns: Column<Row>[] = [
    {
      header: 'Kategori',
      cell: ({ category, colour }) => (
        <span className="flex items-center gap-2">
          {colour && (
            <span aria-hidden className={`size-3 shrink-0 rounded-full [print-color-adjust:exact] ${colour}`} />
          )}
          {category}
        </span>
      ),
    },
    { header: 'Adet', className: 'money', cell: ({ quantity }) => formatQuantity(quantity) },
    { header: 'Ciro', className: 'money', cell: row => formatReportTl(row.revenue) },
    { header: 'Oran', className: 'money', cell: ({ percent }) => `%${percent}` },
    {
      header: '',
      className: 'hidden w-1/4 cw-md:table-cell',
      cell: ({ colour, revenue }) => colour && <ShareBar percent={percentOf(revenue, mostRevenue)} tone={colour} />,
    },
  ]
  return (
    <DataTable
      label="Kategori Dağılımı"
      rows={[...rows, total]}
      columns={columns}
      rowKey={(_, index) => index}
      rowClass={row => (row === total ? 'bg-sunken font-semibold' : '')}
    />
  )
}
