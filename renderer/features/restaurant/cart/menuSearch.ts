import type { MenuItem } from '@/services/api/menu'
import { normalizeSearchText } from '@/utils/text'

/** The menu with its names as a search compares them, made once for each menu. */
export const buildMenuSearchIndex = (menuItems: readonly MenuItem[]) =>
  menuItems.map(item => ({ item, key: normalizeSearchText(item.name ?? '') }))

export const hasMenuSearchTerm = (text: string) => normalizeSearchText(text) !== ''

interface MenuFilter {
  searchTerm: string
  /** Null for all categories. A search ignores the category. */
  categoryId: string | null
}

export function filterMenuItems(
  index: ReturnType<typeof buildMenuSearchIndex>,
  { searchTerm, categoryId }: MenuFilter,
): MenuItem[] {
  const term = normalizeSearchText(searchTerm)
  const isWanted = ({ item, key }: (typeof index)[number]) =>
    term ? key.includes(term) : categoryId === null || item.categoryId === categoryId
  return index.filter(isWanted).map(({ item }) => item)
}
