import { ShoppingCart, Trash2 } from 'lucide-react'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { MoneyInput } from '@/ui/MoneyInput'
import { documentAmounts, lineAmounts } from '@/utils/lineAmounts'
import { formatMoney } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'
import { type BasketLine, changeBasket } from './basket'

interface BasketStepProps {
  basket: readonly BasketLine[]
  onChange: (basket: readonly BasketLine[]) => void
}

export function BasketStep({ basket, onChange }: BasketStepProps) {
  const numberColumn = (header: string, name: 'quantity' | 'unitPrice', decimals: number): Column<BasketLine> => ({
    header,
    className: 'w-32',
    cell: line => (
      <MoneyInput
        aria-label={`${header}: ${line.name}`}
        className="text-right"
        decimals={decimals}
        value={line[name]}
        onValueChange={value => onChange(changeBasket(basket, line.productId, { [name]: value ?? 0 }))}
      />
    ),
  })
  const columns: Column<BasketLine>[] = [
    PRODUCT_COLUMN,
    numberColumn('Miktar', 'quantity', 3),
    numberColumn('B.Fiyat', 'unitPrice', 2),
    { header: 'KDV%', from: 'sm', className: 'money', cell: ({ vatRate }) => formatPercent(vatRate) },
    TOTAL_COLUMN,
    {
      header: '',
      isActions: true,
      cell: line => (
        <IconButton
          icon={Trash2}
          label={`Sepetten çıkar: ${line.name}`}
          onClick={() => onChange(basket.filter(other => other !== line))}
        />
      ),
    },
  ]
  if (basket.length === 0) return <EmptyState icon={ShoppingCart} title="Sepetiniz boş" />
  return (
    <>
      <DataTable label="Sepet" rows={basket} rowKey={({ productId }) => productId} columns={columns} />
      <GrandTotal basket={basket} />
    </>
  )
}

export const PRODUCT_COLUMN: Column<BasketLine> = {
  header: 'Ürün',
  cell: ({ name, sku }) => (
    <>
      {name}
      {sku && <span className="block text-faint text-xs">{sku}</span>}
    </>
  ),
}

export const TOTAL_COLUMN: Column<BasketLine> = {
  header: 'Toplam',
  className: 'money',
  cell: line => formatMoney(lineAmounts(line).total),
}

export const GrandTotal = ({ basket }: { basket: readonly BasketLine[] }) => (
  <p className="mt-4 text-right font-semibold text-lg tabular-nums">
    Genel Toplam: {formatMoney(documentAmounts(basket).total)}
  </p>
)
