import type { ComboComponent } from '@/services/api/menu'
import type { OrderLineIngredient } from './ingredients'

interface LineIngredientsProps {
  ingredients?: readonly OrderLineIngredient[]
  comboComponents?: readonly ComboComponent[]
}

/** Lists the ingredients of an order line that were left out or added, and the dishes of a combo. */
export const LineIngredients = ({ ingredients = [], comboComponents = [] }: LineIngredientsProps) => (
  <>
    {comboComponents.map(({ componentName, quantity }, index) => (
      <p key={`${componentName}-${index}`} className="text-muted text-sm">
        ↳ {componentName} ×{quantity}
      </p>
    ))}
    <p className="flex flex-wrap gap-x-2 text-sm empty:hidden">
      {ingredients.map(
        ({ ingredientId, name, isRemoved }) =>
          isRemoved && (
            <span key={ingredientId} className="text-red-ink">
              (-{name})
            </span>
          ),
      )}
      {ingredients.map(
        ({ ingredientId, name, isExtra }) =>
          isExtra && (
            <span key={ingredientId} className="text-green-ink">
              (+{name})
            </span>
          ),
      )}
    </p>
  </>
)
