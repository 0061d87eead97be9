/*
 * Lists the work of the machines in the period as a table, with a text in its place when there are
 * no machine rows.
 */
import { formatStock } from '@/features/products/stockTexts'
import { type Column, DataTable } from '@/ui/DataTable'
import { Panel } from '@/ui/Panel'
import { formatNumber } from '@/utils/numbers'
import type { ReportFigures } from './figures'

/**
 * The rows come from `figures.machines` already summed per machine, so the cells just format.
 * Hours arrive unrounded and get one decimal here.
 */
const COLUMNS: Column<ReportFigures['machines'][number]>[] = [
  { header: 'Makine', cell: ({ name }) => name },
  { header: 'İş Emri Sayısı', className: 'money', cell: ({ count }) => count },
  { header: 'Üretilen Miktar', className: 'money', cell: ({ produced }) => formatStock(produced) },
  { header: 'Çalışma Süresi (Saat)', className: 'money', cell: ({ hours }) => formatNumber(hours, 1) },
]

/**
 * `empty` is false as soon as one row exists, which lets the table show.
 */
export const MachinesTab = ({ figures: { machines } }: { figures: ReportFigures }) => (
  <Panel
    title="Makine Bazlı Üretim"
    empty={machines.length === 0 && 'Seçilen tarih aralığında makine verisi bulunamadı'}
  >
    <DataTable label="Makineler" rows={machines} columns={COLUMNS} />
  </Panel>
)
