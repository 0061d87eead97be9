/*
 * Renders one line of an order draft as a table row with inputs. The row keeps no state of its
 * own: each edit goes to a callback together with the line's key, and the new values come back
 * through the props. VAT and total are worked out from the line at each render, so they can't
 * drift from what the inputs show.
 */
import { Trash2 } from 'lucide-react'
import { memo } from 'react'
import type { ProductLineProps } from '@/features/products/useProductChoice'
import { AddNewButton } from '@/ui/AddNewButton'
import { IconButton } from '@/ui/Button'
import { MoneyInput } from '@/ui/MoneyInput'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { lineAmounts } from '@/utils/lineAmounts'
import { formatMoney } from '@/utils/money'
import type { OrderDraftLine } from './orderLines'

interface OrderLineRowProps extends Omit<ProductLineProps<OrderDraftLine>, 'onRemove'> {
  /** Undefined for users who may not create products. */
  onNewProduct?: (key: number) => void
  /** Undefined for the only line. */
  onRemove?: (key: number) => void
}

/**
 * The memo skips rendering only while all props stay identical, so a parent that passes new
 * callbacks or a new list object each time loses the gain.
 */
export const OrderLineRow = memo(function OrderLineRow({ no, line, options, list, ...rest }: OrderLineRowProps) {
  const { onChange, onChoose, onNewProduct, onRemove } = rest
  const { key, productId } = line
  const { vat, total } = lineAmounts(line)
  // The name picks both the field that is read and the one that is written, so the two can't get
  // mixed up between the four inputs.
  const field = (name: 'quantity' | 'unitPrice' | 'discountRate' | 'vatRate', label: string) => ({
    'aria-label': `${label}, satır ${no}`,
    className: 'text-right',
    value: line[name],
    // An emptied input gives null, which is stored as 0 to keep the line numeric. Clearing the
    // discount of the line with key 7 calls onChange(7, { discountRate: 0 }), leaving the other
    // fields out of the change.
    onValueChange: (value: number | null) => onChange(key, { [name]: value ?? 0 }),
  })
  return (
    <tr className="border-line border-t align-top">
      <td className="py-2 pr-2 text-faint tabular-nums">{no}</td>
      <td className="min-w-56 py-2 pr-2">
        <div className="flex gap-2">
          <SearchableSelect
            {...list}
            required
            className="min-w-0 flex-1"
            aria-label={`Ürün, satır ${no}`}
            options={options}
            value={productId}
            onChange={id => onChoose(key, id)}
            placeholder="Ürün seçin"
            emptyMessage="Ürün bulunamadı"
          />
          {onNewProduct && <AddNewButton iconOnly label="Yeni Ürün" onClick={() => onNewProduct(key)} />}
        </div>
      </td>
      <td className="w-24 py-2 pr-2">
        <MoneyInput decimals={3} {...field('quantity', 'Miktar')} />
      </td>
      <td className="w-28 py-2 pr-2">
        <MoneyInput emptyWhenZero placeholder="0,00" {...field('unitPrice', 'Birim Fiyat')} />
      </td>
      <td className="w-20 py-2 pr-2">
        <MoneyInput {...field('discountRate', 'İskonto %')} />
      </td>
      <td className="w-20 py-2 pr-2">
        <MoneyInput {...field('vatRate', 'KDV %')} />
      </td>
      <td className="money whitespace-nowrap py-4 pr-2">{vat > 0 ? `+${formatMoney(vat)}` : formatMoney(vat)}</td>
      <td className="money whitespace-nowrap py-4 pr-2 font-medium">{formatMoney(total)}</td>
      <td className="py-3">
        {onRemove && <IconButton icon={Trash2} label={`Satırı sil: ${no}`} onClick={() => onRemove(key)} />}
      </td>
    </tr>
  )
})
