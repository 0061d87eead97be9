import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { menuCategoriesQuery, menuItemsQuery } from '@/services/api/menu'
import { buildPublicFileUrl } from '@/services/connection'
import { readPictureAddress } from '../previewHtml'
import { orderTemplateCategories } from '../storedTemplate'

/** Pictures are stored by their object names, older ones by their addresses. */
function normalizeTemplateImageUrl(stored: string | null | undefined) {
  const trimmed = stored?.trim()
  if (!trimmed || /^http:/i.test(trimmed)) return readPictureAddress(trimmed)
  return readPictureAddress(trimmed) ?? buildPublicFileUrl(trimmed)
}

const withPictureAddress = <Row extends { imageUrl?: string | null }>(row: Row) => ({
  ...row,
  imageUrl: normalizeTemplateImageUrl(row.imageUrl),
})

/** The business's own menu in the order of the template. Its parts are undefined until they are loaded. */
export function useTemplateMenu(categoryOrder: readonly string[]) {
  const { data: categories } = useQuery(menuCategoriesQuery())
  const { data: items } = useQuery(menuItemsQuery())
  return {
    categories: useMemo(
      () => categories && orderTemplateCategories(categories.map(withPictureAddress), categoryOrder),
      [categories, categoryOrder],
    ),
    items: useMemo(() => items?.map(withPictureAddress), [items]),
  }
}
