import { Minus, Plus, Trash2 } from 'lucide-react'
import { memo } from 'react'
import { LineIngredients } from '@/features/restaurant/LineIngredients'
import { removeCartLine } from '@/features/restaurant/restoCart'
import { IconButton } from '@/ui/Button'
import { bringIntoView } from '@/ui/intoView'
import { MoneyInput, selectNumber } from '@/ui/MoneyInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { lineAmounts } from '@/utils/lineAmounts'
import { formatLira } from '@/utils/money'
import { type CartChange, changeQuantity, type PosCart, type PosCartLine, stepQuantity } from './cart'

interface CartLineRowProps {
  line: PosCartLine
  onChange: (toChange: (cart: PosCart) => CartChange) => void
}

/** Memoized: rendered only when its own line changes. A busy cart has sixty lines. */
export const CartLineRow = memo(function CartLineRow({ line, onChange }: CartLineRowProps) {
  const { product, quantity, unitPrice } = line
  const { name, detail, comboComponents } = product
  const changePrice = (price: number | null) =>
    onChange(cart => ({
      cart: cart.map(other => (other.cartItemId === line.cartItemId ? { ...other, unitPrice: price } : other)),
    }))
  return (
    <li ref={bringIntoView} className="border-line border-b py-1.5 last:border-b-0">
      <div className="flex items-start gap-2">
        <div className="min-w-0 flex-1">
          <p className="font-medium wrap-anywhere">
            {name} {product.package && <ToneBadge tone="purple">Paket</ToneBadge>}
            {comboComponents && <ToneBadge tone="purple">Menü</ToneBadge>}{' '}
            {detail && <span className="inline-block font-normal text-faint text-xs">{detail}</span>}
          </p>
          <LineIngredients ingredients={line.ingredients} comboComponents={comboComponents} />
        </div>
        <span className="money font-semibold">{formatLira(lineAmounts(line).total)}</span>
      </div>
      <div className="flex items-center gap-1">
        <IconButton
          icon={Minus}
          label={`${name}: azalt`}
          className="-ml-3 size-11"
          onClick={() => onChange(cart => stepQuantity(cart, line, -1))}
        />
        <MoneyInput
          aria-label="Adet"
          className="min-h-11 max-w-20 text-center"
          decimals={3}
          error={quantity === 0}
          value={quantity}
          onFocus={selectNumber}
          onMouseUp={selectNumber}
          onValueChange={typed => onChange(cart => changeQuantity(cart, line, typed ?? 0))}
        />
        <IconButton
          icon={Plus}
          label={`${name}: artır`}
          className="size-11"
          onClick={() => onChange(cart => stepQuantity(cart, line, 1))}
        />
        <span className="text-muted">x</span>
        <MoneyInput
          aria-label="Birim fiyat"
          className="min-h-11 max-w-28 text-right"
          placeholder="0,00"
          error={unitPrice === null}
          value={unitPrice}
          onFocus={selectNumber}
          onValueChange={changePrice}
        />
        <IconButton
          icon={Trash2}
          label={`${name}: sil`}
          className="ml-auto size-11"
          onClick={() => onChange(cart => ({ cart: removeCartLine(cart, line.cartItemId) }))}
        />
      </div>
    </li>
  )
})
