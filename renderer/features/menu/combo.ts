import type { MenuItem } from '@/services/api/menu'

/** The dishes of a combo in their order. Undefined for a single dish. */
export const orderedComponents = ({ isCombo, components = [] }: MenuItem) =>
  isCombo ? components.toSorted((a, b) => a.displayOrder - b.displayOrder) : undefined

/**
 * Adds the stock products of the combos' dishes. A cart keeps them, and can be sold after a restart before the menu is
 * loaded.
 */
export function withComponentProducts(menu: readonly MenuItem[]) {
  const onMenu = menu.filter(({ isActive }) => isActive)
  const productIds = new Map(onMenu.map(({ id, productId }) => [id, productId ?? undefined]))
  return menu.map(item => ({
    ...item,
    components: item.components?.map(part => ({ ...part, productId: productIds.get(part.componentMenuItemId ?? '') })),
  }))
}
