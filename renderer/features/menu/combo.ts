import type { MenuItem } from '@/services/api/menu'

/** The dishes of a combo in their order. Undefined for a single dish. */
export const orderedComponents = ({ isCombo, components = [] }: MenuItem) =>
  isCombo ? components.toSorted((a, b) => a.displayOrder - b.displayOrder) : undefined
