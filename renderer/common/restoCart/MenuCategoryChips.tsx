/*
 * Renders the active menu categories as a row of chips of which one can be pressed, with the
 * choice held by the parent and null as the id of the first chip.
 */
import { useQuery } from '@tanstack/react-query'
import { activeMenuCategoriesQuery } from '@/services/api/menu'

interface MenuCategoryChipsProps {
  /** The chip that stands for every category. */
  all: string
  value: string | null
  onChange: (categoryId: string | null) => void
}

export function MenuCategoryChips({ all, value, onChange }: MenuCategoryChipsProps) {
  const { data: categories = [] } = useQuery(activeMenuCategoriesQuery())
  // Without categories, also while they load, the whole row is left out, the chip for all of them
  // included.
  if (categories.length === 0) return null
  return (
    <div className="flex flex-wrap gap-2">
      {[{ id: null, name: all }, ...categories].map(({ id, name }) => (
        <button
          key={id}
          type="button"
          aria-pressed={id === value}
          className={`min-h-11 rounded-full border px-4 font-medium ${
            id === value ? 'border-accent bg-accent text-on-accent' : 'border-line-strong bg-surface hover:bg-sunken'
          }`}
          onClick={() => onChange(id)}
        >
          {name}
        </button>
      ))}
    </div>
  )
}
