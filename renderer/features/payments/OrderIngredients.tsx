import type { PosOrderIngredient } from '@/services/api/pos'
import { formatMoney } from '@/utils/money'
import { ingredientName } from './order'

const lookOf = ({ isRemoved, isExtra }: PosOrderIngredient) =>
  isRemoved ? 'text-red-ink line-through' : isExtra ? 'text-green-ink' : 'text-faint'

/** A dish's ingredients. Added and removed ones are marked. */
export const OrderIngredients = ({ ingredients = [] }: { ingredients?: readonly PosOrderIngredient[] }) => (
  <span className="flex flex-wrap gap-x-2 font-normal text-xs empty:hidden">
    {ingredients.map((ingredient, index) => (
      <span key={`${ingredientName(ingredient)}-${index}`} className={lookOf(ingredient)}>
        {ingredient.isRemoved ? '- ' : ingredient.isExtra && '+ '}
        {ingredientName(ingredient)}
        {ingredient.isExtra && Number(ingredient.extraPrice) > 0 && ` (+${formatMoney(ingredient.extraPrice)})`}
      </span>
    ))}
  </span>
)
