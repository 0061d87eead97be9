import { Minus, Plus, Trash2 } from 'lucide-react'
import { memo } from 'react'
import { IconButton } from '@/ui/Button'
import { Chip } from '@/ui/Chip'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { lineAmounts } from '@/utils/lineAmounts'
import { formatTlPrice } from '@/utils/money'
import {
  CART_NOTE_MAX_LENGTH,
  CART_NOTE_TAGS,
  canAddCartNoteTag,
  hasCartNoteTag,
  toggleCartNoteTag,
} from './cart/cartNote'
import { LineIngredients } from './LineIngredients'
import {
  changeCartQuantity,
  type RestoCartLine,
  removeCartLine,
  setCartLineNote,
  setCartLineParticipant,
} from './restoCart'

interface RestoCartLineRowProps {
  line: RestoCartLine
  /** Takes a function of `restoCart.ts`. `onChange` itself must be stable: otherwise each tap renders all rows. */
  onChange: (change: (cart: readonly RestoCartLine[]) => readonly RestoCartLine[]) => void
  /** The table's guests. Undefined where the table has one bill for all. */
  participants?: readonly { id: string; name: string }[]
}

export const RestoCartLineRow = memo(function RestoCartLineRow({
  line,
  onChange,
  participants,
}: RestoCartLineRowProps) {
  const { cartItemId: id, name, quantity, note } = line
  const changeNote = (text: string) => onChange(cart => setCartLineNote(cart, id, text))
  return (
    <li className="space-y-2 border-line border-b py-3">
      <div className="flex items-start gap-2">
        <div className="min-w-0 flex-1">
          <p className="font-medium wrap-anywhere">
            {name} {line.comboComponents && <ToneBadge tone="purple">Menü</ToneBadge>}
          </p>
          <LineIngredients {...line} />
          <p className="text-muted text-sm">
            {formatTlPrice(line.unitPrice)} / {line.unit}
          </p>
        </div>
        <div className="-mt-2 text-right">
          <div className="flex items-center">
            <IconButton
              icon={Minus}
              label={`${name}: azalt`}
              className="size-11"
              onClick={() => onChange(cart => changeCartQuantity(cart, id, -1))}
            />
            <span className="min-w-6 text-center font-medium tabular-nums">{quantity}</span>
            <IconButton
              icon={Plus}
              label={`${name}: artır`}
              className="size-11"
              onClick={() => onChange(cart => changeCartQuantity(cart, id, 1))}
            />
            <IconButton
              icon={Trash2}
              label={`${name}: kaldır`}
              className="size-11"
              onClick={() => onChange(cart => removeCartLine(cart, id))}
            />
          </div>
          <span className="font-semibold tabular-nums">{formatTlPrice(lineAmounts(line).total)}</span>
        </div>
      </div>
      {/* Side by side in a low window, so that several dishes are in sight. */}
      <div className="flex items-start gap-2 [@media(height>800px)]:flex-col">
        <TextInput
          aria-label={`${name} notu`}
          placeholder="Not ekle (orn: az pismiş)"
          maxLength={CART_NOTE_MAX_LENGTH}
          value={note ?? ''}
          onChange={event => changeNote(event.target.value)}
        />
        <NoteTags note={note} onChange={changeNote} />
      </div>
      {participants && (
        <SelectInput
          aria-label={`${name} kimin`}
          placeholder="Masa Ortak"
          options={participants.map(guest => ({ value: guest.id, label: guest.name }))}
          value={line.restoTableCustomerId ?? ''}
          onChange={({ target }) => onChange(cart => setCartLineParticipant(cart, id, target.value || null))}
        />
      )}
    </li>
  )
})

/** In one row that scrolls sideways: a table may have many lines. */
const NoteTags = ({ note, onChange }: { note?: string; onChange: (note: string) => void }) => (
  <div className="flex w-full gap-1.5 overflow-x-auto">
    {CART_NOTE_TAGS.map(tag => {
      const isActive = hasCartNoteTag(note, tag)
      const isFull = !isActive && !canAddCartNoteTag(note, tag)
      return (
        <Chip
          key={tag}
          isChosen={isActive}
          disabled={isFull}
          title={isFull ? 'Not 500 karakter sinirina ulasti' : undefined}
          onClick={() => onChange(toggleCartNoteTag(note, tag))}
        >
          {tag}
        </Chip>
      )
    })}
  </div>
)
