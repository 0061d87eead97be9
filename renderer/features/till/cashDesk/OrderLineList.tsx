/*
 * Shows the lines of one check in the order that linesInOrder gives, with buttons for the changes
 * that lineEditing allows. Parts of a set menu are plain text without buttons of their own. A
 * check that can't be edited loses its buttons altogether, while one that is locked for now keeps
 * them disabled, so that they don't jump away and back. Presses are only reported: the parent
 * changes the quantity or asks before a deletion.
 */
import { Minus, Plus, Trash2 } from 'lucide-react'
import { OrderIngredients } from '@/features/payments/OrderIngredients'
import { formatQuantity, isComboComponent, lineName, linesInOrder, orderLineTotal } from '@/features/payments/order'
import type { PosOrder, PosOrderLine } from '@/services/api/pos'
import { IconButton } from '@/ui/Button'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatLira } from '@/utils/money'
import { lineControls, orderEditability } from './lineEditing'

interface OrderLineListProps {
  check: PosOrder
  /** Why the check can't be changed for now. */
  lockedNote?: string
  /**
   * Gets the new quantity, not the difference: a press on plus at 2 reports 3.
   */
  onQuantity: (line: PosOrderLine, quantity: number) => void
  onDelete: (line: PosOrderLine) => void
}

/** The lines of a check, each with the changes that are allowed. */
export function OrderLineList({ check, lockedNote, onQuantity, onDelete }: OrderLineListProps) {
  const { lines = [] } = check
  // A note from here goes before lockedNote, since it is about the check itself and not about a
  // passing state.
  const { isEditable, note } = orderEditability(check)
  return (
    <>
      <ul className="divide-y divide-line">
        {linesInOrder(lines).map(line =>
          isComboComponent(line) ? (
            <li key={line.id} className="py-1 pl-4 text-muted text-sm">
              ↳ {formatQuantity(line.quantity)}x {lineName(line)}
            </li>
          ) : (
            <OrderLine
              key={line.id}
              line={line}
              controls={isEditable ? lineControls(line, lines) : undefined}
              isDisabled={lockedNote !== undefined}
              onQuantity={quantity => onQuantity(line, quantity)}
              onDelete={() => onDelete(line)}
            />
          ),
        )}
      </ul>
      {(note ?? lockedNote) && (
        <p role="status" className="mt-2 text-amber-ink text-sm">
          {note ?? lockedNote}
        </p>
      )}
    </>
  )
}

interface OrderLineProps {
  line: PosOrderLine
  /** Undefined where the check can only be read. */
  controls: ReturnType<typeof lineControls> | undefined
  /**
   * Disables the buttons without hiding them, whatever the controls allow.
   */
  isDisabled: boolean
  onQuantity: (quantity: number) => void
  onDelete: () => void
}

function OrderLine({ line, controls, isDisabled, onQuantity, onDelete }: OrderLineProps) {
  // A missing quantity counts as 0, which keeps the sums of the minus and plus buttons from
  // becoming NaN.
  const { quantity = 0, paidQuantity = 0 } = line
  // With no change allowed, the buttons go away and the quantity moves in front of the name, as in
  // "2x". With at least one allowed, all three buttons are there and the forbidden ones are
  // disabled. The quantity then stands between minus and plus. When decreaseDeletes is set, minus
  // asks for the deletion instead of reporting a quantity one lower.
  const hasControls = controls && (controls.canIncrease || controls.canDecrease || controls.canDelete)
  return (
    <li title={controls?.reason} className="flex flex-wrap items-center gap-x-3 py-1.5">
      <div className="min-w-0 wrap-anywhere">
        {!hasControls && `${formatQuantity(quantity)}x `}
        {lineName(line)} {line.isComboParent && <ToneBadge tone="purple">Menü</ToneBadge>}{' '}
        {paidQuantity > 0 && <ToneBadge tone="green">Ödendi: {formatQuantity(paidQuantity)}</ToneBadge>}
        <OrderIngredients ingredients={line.ingredients} />
        {line.description && <span className="block text-faint text-sm">{line.description}</span>}
      </div>
      <div className="ml-auto flex items-center">
        {hasControls && (
          <>
            <IconButton
              icon={Minus}
              label={controls.decreaseDeletes ? 'Ürünü sil' : 'Adedi azalt'}
              className="size-11"
              disabled={isDisabled || !controls.canDecrease}
              onClick={() => (controls.decreaseDeletes ? onDelete() : onQuantity(quantity - 1))}
            />
            <span className="min-w-7 text-center font-medium tabular-nums">{formatQuantity(quantity)}</span>
            <IconButton
              icon={Plus}
              label="Adedi artır"
              className="size-11"
              disabled={isDisabled || !controls.canIncrease}
              onClick={() => onQuantity(quantity + 1)}
            />
            <IconButton
              icon={Trash2}
              label="Ürünü sil"
              className="size-11"
              disabled={isDisabled || !controls.canDelete}
              onClick={onDelete}
            />
          </>
        )}
        <span className="min-w-20 text-right font-medium tabular-nums">{formatLira(orderLineTotal(line))}</span>
      </div>
    </li>
  )
}
