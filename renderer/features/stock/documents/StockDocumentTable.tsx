/*
 * Stock documents are laid out as table rows, one column definition per value. The columns are
 * constant except for the last one, whose cells come from the caller, so the table itself knows
 * nothing of the writes behind the buttons.
 */
import type { ReactNode } from 'react'
import { formatStock } from '@/features/products/stockTexts'
import type { StockDocument } from '@/services/api/stock'
import { type Column, DataTable } from '@/ui/DataTable'
import { formatTurkeyDay } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { DocumentSourceBadge, DocumentStatusBadges, DocumentTypeBadge } from '../DocumentBadges'
import { partyOf } from './documentRules'

interface StockDocumentTableProps {
  documents: readonly StockDocument[]
  /** Renders the buttons at the end of a document's row. */
  actions: (document: StockDocument) => ReactNode
  /**
   * Gets the whole document of the clicked row; the list takes just its id from it.
   */
  onShow: (document: StockDocument) => void
}

/**
 * The actions column is appended on each render because its cell function is a prop, while COLUMNS
 * stays the same object throughout.
 */
export const StockDocumentTable = ({ documents, actions, onShow }: StockDocumentTableProps) => (
  <DataTable
    label="Stok Fişleri"
    rows={documents}
    columns={[...COLUMNS, { header: 'İşlemler', isActions: true, cell: actions }]}
    onRowClick={onShow}
  />
)

const COLUMNS: Column<StockDocument>[] = [
  { header: 'Fiş No', className: 'whitespace-nowrap', cell: ({ documentNo }) => documentNo },
  { header: 'Tarih', from: 'md', cell: ({ documentDate }) => formatTurkeyDay(documentDate) },
  { header: 'Tip', from: 'lg', cell: document => <DocumentTypeBadge document={document} /> },
  { header: 'Kaynak', from: 'xl', cell: document => <DocumentSourceBadge document={document} /> },
  { header: 'Tedarikçi/Müşteri', from: 'sm', cell: partyOf },
  {
    header: 'Miktar',
    from: 'xl',
    className: 'money',
    // A document with 3 lines shows its total quantity followed by '(3 kalem)'. The quantity is
    // formatted without a unit.
    cell: ({ totalQuantity, lineCount }) => `${formatStock(totalQuantity)} (${lineCount} kalem)`,
  },
  { header: 'Toplam', className: 'money', cell: ({ totalAmount }) => formatMoney(totalAmount) },
  { header: 'Durum', cell: document => <DocumentStatusBadges document={document} /> },
]
