import { useState } from 'react'
import type { Ingredient } from '@/services/api/ingredients'
import { Checkbox } from '@/ui/Checkbox'
import { RecordDialog } from '@/ui/RecordDialog'
import { formatTlAmount } from '@/utils/money'
import {
  buildLineIngredients,
  type Composed,
  initIngredientSelection,
  type OrderLineIngredient,
  splitIngredientOptions,
  toggleIngredientSelection,
} from './ingredients'

export interface IngredientChooserTexts {
  title: (dish: string) => string
  subtitle?: string
  removable: string
  extras: string
  /** The price of an extra, in lira. */
  price: (lira: number) => string
  /** Notes beside the dish's own ingredients: ticked, and left out. */
  state?: { included: string; removed: string }
  submit: string
  cancel: string
}

const TEXTS: IngredientChooserTexts = {
  title: dish => `${dish} - Malzeme Secimi`,
  removable: 'Standart Malzemeler (cikarilabilir)',
  extras: 'Ekstra Malzemeler',
  price: lira => (lira > 0 ? `+${formatTlAmount(lira)}` : ''),
  submit: 'Ekle',
  cancel: 'Iptal',
}

interface IngredientChooserModalProps {
  dish: Composed & { name: string }
  allIngredients: readonly Ingredient[]
  texts?: IngredientChooserTexts
  onCancel: () => void
  onConfirm: (ingredients: OrderLineIngredient[]) => void
}

/** Asks which ingredients to leave out of a dish and which to add. */
export function IngredientChooserModal({
  dish,
  allIngredients,
  texts = TEXTS,
  onCancel,
  onConfirm,
}: IngredientChooserModalProps) {
  const [selection, select] = useState(() => initIngredientSelection(dish))
  const { removable, extras } = splitIngredientOptions(dish, allIngredients)
  const stateOf = (id: string) => (selection.has(id) ? texts.state?.included : texts.state?.removed)
  const sections = [
    {
      title: texts.removable,
      options: removable.map(({ id, name }) => ({ id, name, note: stateOf(id), isStruck: !selection.has(id) })),
    },
    {
      title: texts.extras,
      options: extras.map(({ id, name, defaultPrice }) => ({
        id,
        name,
        note: texts.price(defaultPrice),
        isStruck: false,
      })),
    },
  ].filter(({ options }) => options.length > 0)

  return (
    <RecordDialog
      title={texts.title(dish.name)}
      subtitle={texts.subtitle}
      onClose={onCancel}
      onSubmit={() => onConfirm(buildLineIngredients(dish, selection, allIngredients))}
      submitLabel={texts.submit}
      cancelLabel={texts.cancel}
    >
      {sections.length === 0 && <p className="text-muted">Bu urun icin malzeme bulunmuyor</p>}
      {sections.map(({ title, options }) => (
        <fieldset key={title} className="not-first:mt-4">
          <legend className="mb-1 font-medium">{title}</legend>
          {options.map(({ id, name, note, isStruck }) => (
            <Checkbox
              key={id}
              className="rounded-md px-2 py-3 hover:bg-sunken"
              checked={selection.has(id)}
              onChange={() => select(toggleIngredientSelection(selection, id))}
            >
              <span className={isStruck ? 'text-faint line-through' : ''}>{name}</span>
              {note && <span className="ml-2 text-muted text-sm">{note}</span>}
            </Checkbox>
          ))}
        </fieldset>
      ))}
    </RecordDialog>
  )
}
