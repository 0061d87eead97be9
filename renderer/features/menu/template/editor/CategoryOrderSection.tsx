/*
 * Shows the categories as a table whose rows can be dragged into a new order. Each row's place is
 * its position in the given array plus one, so the numbers follow whatever order the parent passes
 * in. Nothing is kept here: a drop hands the complete list of ids to `onReorder`, and the rows
 * move once the parent passes the categories back in that order.
 */
import { GripVertical } from 'lucide-react'
import type { MenuCategory } from '@/services/api/menu'
import { DataTable } from '@/ui/DataTable'
import { Panel } from '@/ui/Panel'
import { moveEntry } from '@/utils/lists'

interface CategoryOrderSectionProps {
  /** In the order in which guests see them. */
  categories?: readonly MenuCategory[]
  /**
   * Gets the ids of all categories passed in, not just the one that was dragged.
   */
  onReorder: (categoryIds: string[]) => void
}

export const CategoryOrderSection = ({ categories = [], onReorder }: CategoryOrderSectionProps) => (
  <Panel
    title="Kategori Sırası"
    note="Sürükleyip bırakarak kategorilerin menüdeki sırasını belirleyin."
    empty={categories.length === 0 && 'Henüz kategori yok.'}
  >
    <DataTable
      label="Kategori Sırası"
      rows={categories.map(({ id, name }, index) => ({ id, name, place: index + 1 }))}
      columns={[
        {
          header: 'Sıra',
          className: 'w-24',
          cell: ({ place }) => (
            <span className="flex cursor-grab items-center gap-2 tabular-nums">
              <GripVertical size={18} aria-hidden className="text-faint" />
              {place}
            </span>
          ),
        },
        { header: 'Kategori', cell: ({ name }) => <span title={name}>{name}</span> },
      ]}
      onMoveRow={(from, to) =>
        onReorder(
          moveEntry(
            categories.map(({ id }) => id),
            from,
            to,
          ),
        )
      }
    />
  </Panel>
)
