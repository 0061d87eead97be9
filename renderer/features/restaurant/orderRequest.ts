import type { ComboComponent } from '@/services/api/menu'
import type { RestoTable } from '@/services/api/restoTables'
import { changedIngredients, type OrderLineIngredient } from './ingredients'
import type { RestoCartLine } from './restoCart'

export const toComboRequest = (components: readonly ComboComponent[]) => ({
  isCombo: true,
  comboComponents: components.map(({ componentName, quantity, productId, productGroupId }) => ({
    componentName,
    quantity,
    productId,
    productGroupId: productGroupId ?? undefined,
  })),
})

export const toIngredientRequest = (ingredients: readonly OrderLineIngredient[]) =>
  changedIngredients(ingredients).map(({ name: _, ...choice }) => choice)

/** The lines as they are sent to the kitchen or to the cash desk. */
export const toOrderRequestLines = (cart: readonly RestoCartLine[], isCustomerMode: boolean) =>
  cart.map(line => ({
    productId: line.productId ?? null,
    name: line.name,
    quantity: line.quantity,
    unitPrice: line.unitPrice,
    discountRate: 0,
    vatRate: line.vatRate,
    description: line.note || undefined,
    ...(isCustomerMode && { restoTableCustomerId: line.restoTableCustomerId ?? null }),
    ...(line.ingredients && { ingredients: toIngredientRequest(line.ingredients) }),
    ...(line.comboComponents && toComboRequest(line.comboComponents)),
  }))

interface TableOrder {
  table: RestoTable
  lines: readonly RestoCartLine[]
  isCustomerMode: boolean
}

/** A table's order, to be sent to the kitchen or put straight onto the bill. */
export const toTableOrderRequest = ({ table, lines, isCustomerMode }: TableOrder) => ({
  restoTableId: table.id,
  tableNo: table.name,
  items: toOrderRequestLines(lines, isCustomerMode),
})
