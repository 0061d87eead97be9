import type { ComboComponent, MenuItem } from '@/services/api/menu'
import type { RestoTable } from '@/services/api/restoTables'
import { changedIngredients, type OrderLineIngredient } from './ingredients'
import type { RestoCartLine } from './restoCart'

export type MenuItemProductIds = ReadonlyMap<string, string>

/** The stock product behind each menu item. */
export const buildMenuItemProductIdMap = (menuItems: readonly MenuItem[]): MenuItemProductIds =>
  new Map(menuItems.flatMap(({ id, productId }) => (productId ? [[id, productId]] : [])))

export const toComboRequest = (components: readonly ComboComponent[], productIds: MenuItemProductIds) => ({
  isCombo: true,
  comboComponents: components.map(({ componentMenuItemId, componentName, quantity, productGroupId }) => ({
    componentName,
    quantity,
    productId: productIds.get(componentMenuItemId ?? ''),
    productGroupId: productGroupId ?? undefined,
  })),
})

export const toIngredientRequest = (ingredients: readonly OrderLineIngredient[]) =>
  changedIngredients(ingredients).map(({ name: _, ...choice }) => choice)

/** The lines as they are sent to the kitchen or to the cash desk. */
export const toOrderRequestLines = (
  cart: readonly RestoCartLine[],
  { isCustomerMode, menuItemProductIds }: { isCustomerMode: boolean; menuItemProductIds: MenuItemProductIds },
) =>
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
    ...(line.comboComponents && toComboRequest(line.comboComponents, menuItemProductIds)),
  }))

interface TableOrder {
  table: RestoTable
  lines: readonly RestoCartLine[]
  menuItems: readonly MenuItem[]
  isCustomerMode: boolean
}

/** A table's order, to be sent to the kitchen or put straight onto the bill. */
export const toTableOrderRequest = ({ table, lines, menuItems, isCustomerMode }: TableOrder) => ({
  restoTableId: table.id,
  tableNo: table.name,
  items: toOrderRequestLines(lines, { isCustomerMode, menuItemProductIds: buildMenuItemProductIdMap(menuItems) }),
})
