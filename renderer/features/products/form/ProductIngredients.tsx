/*
 * Shows the active ingredients as a list to tick, each ticked one with a button that switches it
 * between included and extra. The selection belongs to the caller: a tick or switch builds a new
 * array and passes it to onChange, and the next render shows it. Names and prices come from the
 * query and are matched to the selection by id. Chosen ingredients that are inactive aren't
 * listed, but they stay in the selection, because a change touches only the ingredient concerned.
 */
import { useQuery } from '@tanstack/react-query'
import { ingredientsQuery, type ProductIngredient } from '@/services/api/ingredients'
import { Checkbox } from '@/ui/Checkbox'
import { QueryView } from '@/ui/QueryView'
import { formatNumber } from '@/utils/numbers'

interface ProductIngredientsProps {
  /**
   * An ingredient that is missing here isn't part of the dish; for one that is present, isDefault
   * tells included from extra.
   */
  chosen: ProductIngredient[]
  /**
   * Receives the whole new selection, not just the change.
   */
  onChange: (chosen: ProductIngredient[]) => void
}

/** The ingredients that come with a dish, and those that can be added for money. */
export function ProductIngredients({ chosen, onChange }: ProductIngredientsProps) {
  const ingredients = useQuery(ingredientsQuery())
  // A ticked ingredient goes to the end as included. Unticking drops the entry with its flag, so
  // an extra that is unticked and ticked again comes back as included.
  const toggle = (ingredientId: string, isChosen: boolean) =>
    onChange(
      isChosen
        ? [...chosen, { ingredientId, isDefault: true }]
        : chosen.filter(ingredient => ingredient.ingredientId !== ingredientId),
    )
  // Finds the entry by identity, so it must be given an object out of the current selection, as
  // the button does. An equal copy would match nothing and leave the selection unchanged.
  const flip = (flipped: ProductIngredient) =>
    onChange(
      chosen.map(ingredient => (ingredient === flipped ? { ...flipped, isDefault: !flipped.isDefault } : ingredient)),
    )
  return (
    <fieldset>
      <legend className="font-medium text-sm">Malzemeler</legend>
      <p className="mb-2 text-faint text-sm">
        Standart malzemeler ürünle birlikte gelir (müşteri çıkarabilir). Ekstra malzemeler ek ücretle eklenir.
      </p>
      <QueryView
        query={ingredients}
        errorText="Malzemeler yüklenemedi"
        empty={
          <p className="text-muted">Henüz malzeme tanımlanmamış. Malzemeler sekmesinden malzeme ekleyebilirsiniz.</p>
        }
      >
        {all => (
          <ul className="max-h-56 divide-y divide-line overflow-y-auto rounded-md border border-line">
            {all
              .filter(({ isActive }) => isActive)
              .map(({ id, name, defaultPrice, unit }) => {
                // Undefined for an unticked ingredient, which clears the checkbox and hides the
                // button.
                const choice = chosen.find(({ ingredientId }) => ingredientId === id)
                const price = formatNumber(defaultPrice, 2)
                return (
                  <li key={id} className="flex min-h-10 items-center justify-between gap-3 px-3 py-1">
                    <Checkbox checked={choice !== undefined} onChange={({ target }) => toggle(id, target.checked)}>
                      {name}{' '}
                      <span className="text-faint text-sm">
                        ({price} ₺{unit && ` / ${unit}`})
                      </span>
                    </Checkbox>
                    {choice && (
                      <button
                        type="button"
                        className={`rounded-full px-3 py-1 font-medium text-xs ${choice.isDefault ? 'bg-green-soft text-green-ink' : 'bg-amber-soft text-amber-ink'}`}
                        onClick={() => flip(choice)}
                      >
                        {choice.isDefault ? 'Standart (Dahil)' : `Ekstra (+${price} ₺)`}
                      </button>
                    )}
                  </li>
                )
              })}
          </ul>
        )}
      </QueryView>
    </fieldset>
  )
}
