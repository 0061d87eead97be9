/*
 * Offers the active ingredients as checkboxes and keeps the ticked ones in the form's ingredients
 * list. The query supplies what can be ticked, the form supplies what is ticked, and toggle writes
 * a change back as a new array. The ingredient definitions themselves are managed in a dialog
 * opened from here.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { ingredientsQuery } from '@/services/api/ingredients'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { QueryView } from '@/ui/QueryView'
import { formatMoney } from '@/utils/money'
import { IngredientsDialog } from './IngredientsDialog'
import type { ItemFieldsProps } from './itemForm'

/** The ingredients that the dish comes with, to tick. */
export function ItemIngredients({ form }: ItemFieldsProps) {
  // The dialog is mounted only while this is true, so each opening starts without a leftover form
  // or pending deletion.
  const [isManaging, setManaging] = useState(false)
  const ingredients = useQuery(ingredientsQuery())
  const chosen = form.values.ingredients
  // Ticking appends and unticking filters by id: [a, b] without a is [b], and ticking a again
  // gives [b, a]. The append doesn't look for duplicates; it relies on the box being unticked
  // exactly when the id isn't in the list.
  const toggle = (ingredientId: string, isChosen: boolean) =>
    form.setValue(
      'ingredients',
      isChosen
        ? [...chosen, { ingredientId, isDefault: true }]
        : chosen.filter(part => part.ingredientId !== ingredientId),
    )
  // Inactive ingredients get no checkbox, but one chosen earlier stays in the form's list, because
  // only toggle removes entries here. A price of 0 isn't printed beside the name.
  return (
    <fieldset>
      <legend className="float-left py-1 font-medium text-sm">Bu Ürünün Malzemeleri</legend>
      <Button look="quiet" size="sm" className="float-right" onClick={() => setManaging(true)}>
        Malzemeleri Yönet
      </Button>
      <div className="clear-both">
        <QueryView
          query={ingredients}
          errorText="Malzemeler yüklenemedi"
          empty={
            <p className="text-muted text-sm">
              Henüz malzeme tanımlanmamış. Malzeme eklemek için "Malzemeleri Yönet"i kullanın.
            </p>
          }
        >
          {all => (
            <>
              <p className="mb-2 text-faint text-sm">
                Seçilen malzemeler üründe varsayılan olarak bulunur; sipariş sırasında çıkarılabilir. Seçilmeyen aktif
                malzemeler ekstra olarak sunulur.
              </p>
              <div className="grid gap-x-4 gap-y-2 cw-xs:grid-cols-2">
                {all
                  .filter(({ isActive }) => isActive)
                  .map(({ id, name, defaultPrice }) => (
                    <Checkbox
                      key={id}
                      checked={chosen.some(({ ingredientId }) => ingredientId === id)}
                      onChange={({ target }) => toggle(id, target.checked)}
                    >
                      {name}
                      {defaultPrice > 0 && <span className="text-faint text-sm"> +{formatMoney(defaultPrice)}</span>}
                    </Checkbox>
                  ))}
              </div>
            </>
          )}
        </QueryView>
      </div>
      {isManaging && <IngredientsDialog onClose={() => setManaging(false)} />}
    </fieldset>
  )
}
