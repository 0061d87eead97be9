import { useQuery } from '@tanstack/react-query'
import { activeMenuCategoriesQuery } from '@/services/api/menu'
import { Chip } from '@/ui/Chip'
import { useShortWait } from '@/ui/useShortWait'

/** Whether the dishes wait for their categories, which would push them down. A search shows dishes without categories. */
export function useCategoriesWait(hasDishes: boolean, isSearching: boolean) {
  const { isLoading } = useQuery({ ...activeMenuCategoriesQuery(), enabled: !isSearching })
  return useShortWait(hasDishes && !isSearching && isLoading)
}

interface MenuCategoryChipsProps {
  /** Label of the chip that stands for all categories. */
  all: string
  value: string | null
  onChange: (categoryId: string | null) => void
}

export function MenuCategoryChips({ all, value, onChange }: MenuCategoryChipsProps) {
  const { data: categories = [] } = useQuery(activeMenuCategoriesQuery())
  if (categories.length === 0) return null
  return (
    <div className="flex flex-wrap gap-2">
      {[{ id: null, name: all }, ...categories].map(({ id, name }) => (
        <Chip key={id} isLarge isChosen={id === value} onClick={() => onChange(id)}>
          {name}
        </Chip>
      ))}
    </div>
  )
}
