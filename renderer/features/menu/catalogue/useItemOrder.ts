import { useQueryClient } from '@tanstack/react-query'
import { menuItemsApi, menuItemsQuery } from '@/services/api/menu'
import { useWrite } from '@/ui/useWrite'
import { moveEntry } from '@/utils/lists'
import { menuErrorText } from './menuErrors'

/** Moves items within their category: on the screen at once, and back where they were if the server refuses. */
export function useItemOrder(categoryId: string | null) {
  const queryClient = useQueryClient()
  const { queryKey } = menuItemsQuery(categoryId)
  const reorder = useWrite({
    async send({ from, to }: { from: number; to: number }) {
      // An answer that is still under way would bring the old order back.
      await queryClient.cancelQueries({ queryKey })
      const before = queryClient.getQueryData(queryKey) ?? []
      const after = moveEntry(before, from, to)
      queryClient.setQueryData(queryKey, after)
      try {
        await menuItemsApi.reorder(after.map(({ id }) => id))
      } catch (error) {
        queryClient.setQueryData(queryKey, before)
        throw error
      }
    },
    changes: ['products'],
    failed: 'Sıralama güncellenirken hata oluştu',
    errorText: menuErrorText,
  })
  return { isMoving: reorder.isPending, move: (from: number, to: number) => reorder.run({ from, to }) }
}
