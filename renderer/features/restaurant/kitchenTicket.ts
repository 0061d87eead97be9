import { productGroupRoutes } from '@/print/documents'
import { autoPrintKitchenOrder, kitchenRoutes } from '@/print/jobs'
import type { ProductGroup } from '@/services/api/productGroups'
import { changedIngredients, type OrderLineIngredient } from './ingredients'

interface KitchenSend {
  /** Undefined for an order that waits in the offline queue. */
  documentNo: string | undefined
  /** The table's name. Each screen that sends orders passes its own, such as `useKitchenSend.ts`. */
  tableNo?: string
  brandName?: string
  items: readonly {
    name: string
    quantity: number
    unitPrice: number
    note?: string
    ingredients?: OrderLineIngredient[]
    productGroupId?: string
  }[]
  /** If undefined, they are loaded when the ticket is printed. */
  productGroups?: readonly ProductGroup[]
}

/** Prints the kitchen ticket of an order in the background: the caller doesn't wait for the printer. */
export function printKitchenTicketForSend({ documentNo = 'SIP', items, productGroups, ...order }: KitchenSend) {
  const lines = items.map(({ name, quantity, unitPrice, note, ingredients, productGroupId }) => ({
    name,
    quantity,
    unitPrice,
    total: quantity * unitPrice,
    note,
    ingredients: changedIngredients(ingredients),
    productGroupId,
  }))
  const job = { ...order, documentNo, items: lines, totalAmount: lines.reduce((sum, { total }) => sum + total, 0) }
  const routes = productGroups ? Promise.resolve(productGroupRoutes(productGroups)) : kitchenRoutes()
  void routes.then(known => autoPrintKitchenOrder(job, known, { silent: true }))
}
