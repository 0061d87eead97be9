import { Numbered } from '@/features/documentParts/documentTable'
import { formatStock } from '@/features/products/stockTexts'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { MoneyInput, selectNumber } from '@/ui/MoneyInput'
import { formatTurkeyDay } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { type ReturnableLine, type ReturnHistory, sumReturnLines } from './returns'

export const EarlierReturns = ({ history }: { history: ReturnHistory }) => (
  <section className="rounded-md bg-sunken px-4 py-3">
    <h3 className="mb-2 font-medium">Önceki İadeler</h3>
    <ul className="space-y-1">
      {history.returns.map(({ returnDocumentNo, returnDate, hasInvoice, invoiceNo, totalAmount }) => (
        <li key={returnDocumentNo} className="flex justify-between gap-4">
          <span>
            {returnDocumentNo} - {formatTurkeyDay(returnDate)}
            {hasInvoice && ` (Fatura: ${invoiceNo})`}
          </span>
          <span className="tabular-nums">{formatMoney(totalAmount)}</span>
        </li>
      ))}
      <li className="flex justify-between gap-4 border-line border-t pt-1 font-medium">
        <span>Toplam İade Edilen:</span>
        <span className="tabular-nums">{formatMoney(history.totalReturnedAmount)}</span>
      </li>
    </ul>
  </section>
)

interface ReturnLinesProps {
  lines: readonly ReturnableLine[]
  onChange: (lineId: string, quantity: number) => void
  onChooseAll: () => void
  onChooseNone: () => void
}

export function ReturnLines({ lines, onChange, onChooseAll, onChooseNone }: ReturnLinesProps) {
  const columns: Column<ReturnableLine>[] = [
    { header: 'Ürün', cell: line => <Numbered no={lines.indexOf(line) + 1}>{line.productName}</Numbered> },
    {
      header: 'Satılan',
      from: 'md',
      className: 'money',
      cell: ({ originalQuantity }) => formatStock(originalQuantity),
    },
    {
      header: 'Önceki İade',
      from: 'md',
      className: 'money',
      cell: ({ returnedQuantity }) => (returnedQuantity > 0 ? formatStock(returnedQuantity) : '-'),
    },
    {
      header: 'İade Edilebilir',
      className: 'money',
      cell: ({ availableForReturn }) => formatStock(availableForReturn),
    },
    {
      header: 'İade Miktarı',
      className: 'w-32',
      cell: ({ originalLineId, productName, availableForReturn, returnQuantity }) =>
        availableForReturn > 0 ? (
          <MoneyInput
            aria-label={`İade miktarı: ${productName}`}
            className="text-right"
            decimals={3}
            value={returnQuantity}
            onFocus={selectNumber}
            onMouseUp={selectNumber}
            onValueChange={quantity => onChange(originalLineId, quantity ?? 0)}
          />
        ) : (
          '-'
        ),
    },
    {
      header: 'Tutar',
      className: 'money',
      cell: line => (line.returnQuantity > 0 ? formatMoney(sumReturnLines([line]).amount) : '-'),
    },
  ]
  return (
    <section>
      <div className="mb-2 flex flex-wrap items-center gap-2">
        <h3 className="mr-auto font-medium">İade Edilecek Kalemler</h3>
        <Button look="secondary" size="sm" onClick={onChooseAll}>
          Tümünü Seç
        </Button>
        <Button look="secondary" size="sm" onClick={onChooseNone}>
          Seçimi Kaldır
        </Button>
      </div>
      <DataTable
        label="İade Edilecek Kalemler"
        rows={lines}
        columns={columns}
        rowKey={({ originalLineId }) => originalLineId}
        rowClass={({ availableForReturn }) => (availableForReturn > 0 ? '' : 'text-faint')}
      />
    </section>
  )
}
