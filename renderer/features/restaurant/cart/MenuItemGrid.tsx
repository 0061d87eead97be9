/*
 * Shows a menu's dishes as buttons in two columns and hands the whole item to `onSelect` when one
 * is tapped. The grid and its dishes are memoized and compare props by identity, so `onSelect` and
 * the items must stay the same objects between renders, or the dishes render again.
 */
import { memo } from 'react'
import { plusVat } from '@/features/products/plusVat'
import type { MenuItem } from '@/services/api/menu'
import { formatTlPrice } from '@/utils/money'
import { readNumber } from '@/utils/numbers'

interface MenuItemGridProps {
  items: readonly MenuItem[]
  showHeading: boolean
  onSelect: (item: MenuItem) => void
}

/** Memoized: rendered when the menu changes, not with every line of the cart. */
export const MenuItemGrid = memo(function MenuItemGrid({ items, showHeading, onSelect }: MenuItemGridProps) {
  // Without dishes the heading and the labelled section disappear too.
  if (items.length === 0) return null
  return (
    <section aria-label="Menu Ogeleri">
      {showHeading && <h3 className="mb-2 font-medium text-muted text-sm">Menu Ogeleri</h3>}
      <div className="grid grid-cols-2 gap-2">
        {items.map(item => (
          <Dish key={item.id} item={item} onSelect={onSelect} />
        ))}
      </div>
    </section>
  )
})

/** Memoized: a key in the search renders only the dishes that it adds. */
const Dish = memo(function Dish({ item, onSelect }: { item: MenuItem } & Pick<MenuItemGridProps, 'onSelect'>) {
  return (
    <PickButton
      name={item.name}
      group={item.categoryName || 'Menu'}
      price={item.price}
      description={item.description}
      onClick={() => onSelect(item)}
    />
  )
})

interface PickButtonProps {
  name: string
  group: string
  price?: number | null
  /** VAT of a stock product, in percent. Undefined for a dish: its price includes VAT. */
  vatRate?: number | null
  description?: string | null
  onClick: () => void
}

/**
 * Also takes a price without VAT, if `vatRate` is given with it. The price is compared with
 * undefined, so that the number 0 isn't taken for a missing price. With `content-visibility` the
 * browser skips the layout and painting of buttons outside the view, and 6rem stands in for their
 * height so that a long list keeps its scroll length.
 */
export const PickButton = ({ name, group, price, vatRate, description, onClick }: PickButtonProps) => (
  <button
    type="button"
    className="flex min-h-11 flex-col rounded-md border border-line bg-surface p-3 text-left transition-colors [contain-intrinsic-size:auto_6rem] [content-visibility:auto] hover:border-accent hover:bg-accent-soft"
    onClick={onClick}
  >
    <span className="font-medium wrap-anywhere">{name}</span>
    <span className="text-faint text-xs">{group}</span>
    <span className="font-semibold text-accent-ink">
      {readNumber(price) === undefined ? '-' : formatTlPrice(price)}
      {plusVat(price, vatRate)}
    </span>
    {description && <span className="mt-1 line-clamp-2 text-muted text-xs">{description}</span>}
  </button>
)
