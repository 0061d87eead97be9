import { useCallback, useState } from 'react'
import toast from 'react-hot-toast'
import type { MenuItem } from '@/services/api/menu'
import type { PosProduct } from '@/services/api/posCatalogue'
import { IngredientsUnavailableModal } from './cart/IngredientsUnavailableModal'
import { IngredientChooserModal } from './IngredientChooserModal'
import type { OrderLineIngredient } from './ingredients'
import {
  addToRestoCart,
  atMenuPrices,
  decideRestoCartAdd,
  knownIngredients,
  productToRestoCartCandidate,
  RESTO_CART_PRICE_MISSING_TEXT,
  type RestoCartCandidate,
  toRestoCartCandidate,
} from './restoCart'
import { createOrder, useOrderLines } from './tableOrders'
import { useRestoMenu } from './useRestoMenu'

interface Question {
  about: 'choose-ingredients' | 'ingredients-unavailable'
  candidate: RestoCartCandidate
}

/**
 * The order that is being put together for a table. `pickMenuItem` and `pickProduct` handle taps, and `changeLines`
 * takes functions of `restoCart.ts`. The screen must render `dialogs`, which ask for the ingredients. A `keptOrder`
 * outlives the screen, any other order is lost with it.
 */
export function useRestoCart(keptOrder?: ReturnType<typeof createOrder>) {
  const menu = useRestoMenu()
  const { menuItems, allIngredients, ingredientsOfProduct, reloadIngredients } = menu
  const [ownOrder] = useState(createOrder)
  const order = keptOrder ?? ownOrder
  const { lines, changeLines } = useOrderLines(order, menuItems)
  const [question, ask] = useState<Question>()
  const closeQuestion = () => ask(undefined)

  const add = useCallback(
    (candidate: RestoCartCandidate, ingredients?: OrderLineIngredient[]) => {
      ask(undefined)
      // The menu may have changed while the question was open.
      changeLines(cart => atMenuPrices(addToRestoCart(cart, candidate, ingredients), menuItems))
    },
    [changeLines, menuItems],
  )
  const pick = useCallback(
    (candidate: RestoCartCandidate) => {
      const decision = decideRestoCartAdd(candidate, allIngredients)
      if (decision === 'add-direct') add(candidate)
      else if (decision === 'price-missing') toast.error(RESTO_CART_PRICE_MISSING_TEXT)
      else if (decision === 'ingredients-loading') toast('Malzemeler yükleniyor, lütfen tekrar deneyin.')
      else ask({ about: decision, candidate })
    },
    [allIngredients, add],
  )

  const dialogs = question && (
    <>
      {question.about === 'choose-ingredients' && (
        <IngredientChooserModal
          dish={{ ...question.candidate, ingredients: knownIngredients(question.candidate) }}
          allIngredients={allIngredients}
          onCancel={closeQuestion}
          onConfirm={ingredients => add(question.candidate, ingredients)}
        />
      )}
      {question.about === 'ingredients-unavailable' && (
        <IngredientsUnavailableModal
          onCancel={closeQuestion}
          onAddWithoutIngredients={() => add(question.candidate)}
          onRetry={() => {
            closeQuestion()
            reloadIngredients()
            toast('Malzemeler yeniden yükleniyor, lütfen tekrar deneyin.')
          }}
        />
      )}
    </>
  )

  return {
    menu,
    /** The order's store. Writes that send the order pass it to `useWrite` as `about`. */
    order,
    lines,
    changeLines,
    pickMenuItem: useCallback(
      (item: MenuItem) => pick(toRestoCartCandidate(item, ingredientsOfProduct)),
      [pick, ingredientsOfProduct],
    ),
    pickProduct: useCallback((product: PosProduct) => pick(productToRestoCartCandidate(product)), [pick]),
    dialogs,
  }
}
