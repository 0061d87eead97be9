/*
 * Lists the categories with their dish counts and lets the user choose, create, edit or delete
 * one. The choice itself belongs to the parent: a row reports its id through `onSelect` and is
 * marked when `selectedId` comes back equal to it. The create, edit and delete buttons go through
 * `useRecordDialogs`, whose `dialogs` element must be rendered here for anything to open.
 */
import { Pencil, Plus, Trash2 } from 'lucide-react'
import {
  type MenuCategory,
  type MenuItem,
  menuCategoriesApi,
  menuCategoriesQuery,
  menuItemsQuery,
} from '@/services/api/menu'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { Button, IconButton } from '@/ui/Button'
import { factsIn } from '@/ui/seenFacts'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { CategoryDialog } from './CategoryDialog'

interface CategoryPanelProps {
  categories: readonly MenuCategory[]
  /** Of the whole menu. Undefined until they are loaded. */
  items?: readonly MenuItem[]
  /** Null for all categories. */
  selectedId: string | null
  /**
   * Called with null for the row of all categories, and also after the selected category has been
   * deleted.
   */
  onSelect: (categoryId: string | null) => void
}

export function CategoryPanel({ categories, items, selectedId, onSelect }: CategoryPanelProps) {
  const { create, edit, askToDelete, dialogs } = useRecordDialogs({
    // Looks the record up by id in the categories query, so the edit dialog draws on the same data
    // as the list.
    queryOf: id => recordIn(menuCategoriesQuery(), id),
    title: 'Kategori Düzenle',
    errorText: 'Kategori yüklenemedi',
    // Also serves creating, where `category` is undefined and the dialog starts empty.
    form: (category, onClose) => <CategoryDialog category={category} onClose={onClose} />,
    deletionOf: ({ id, name }) => ({
      title: 'Kategori Sil',
      message: `${name} kategorisini silmek istediğinize emin misiniz? Bu kategoriye ait menü öğeleri de etkilenecektir.`,
      confirmText: 'Sil',
      cancelText: 'İptal',
      // The order matters: if the request fails, the error leaves this function before the
      // selection is touched. After a success a selected category has to be given up, because its
      // id would match no row and nothing in the list would be marked.
      async send() {
        await menuCategoriesApi.delete(id)
        if (id === selectedId) onSelect(null)
      },
      // The dishes are deleted with their category.
      seen: factsIn(menuItemsQuery(), all => all.flatMap(item => (item.categoryId === id ? item.id : []))),
      changes: ['products'],
      done: 'Kategori başarıyla silindi',
      failed: 'Kategori silinirken hata oluştu',
    }),
  })
  return (
    <section aria-label="Kategoriler" className="self-start rounded-lg border border-line bg-surface">
      <header className="flex items-center justify-between gap-2 border-line border-b p-4">
        <h2 className="font-semibold text-lg">Kategoriler</h2>
        <Button size="sm" icon={Plus} onClick={create}>
          Yeni Kategori
        </Button>
      </header>
      <ul className="max-h-64 cw-lg:max-h-[70vh] space-y-1 overflow-y-auto p-2">
        <CategoryRow
          name="Tüm Kategoriler"
          count={items?.length}
          isSelected={selectedId === null}
          onSelect={() => onSelect(null)}
        />
        {categories.length === 0 && <li className="p-4 text-center text-muted">Henüz kategori eklenmemiş</li>}
        {categories.map(category => (
          <CategoryRow
            key={category.id}
            name={category.name}
            category={category}
            count={items?.filter(({ categoryId }) => categoryId === category.id).length}
            isSelected={selectedId === category.id}
            onSelect={() => onSelect(category.id)}
            onEdit={() => edit(category)}
            onDelete={() => askToDelete(category)}
          />
        ))}
      </ul>
      {dialogs}
    </section>
  )
}

/**
 * One row shape for both uses: the row for all categories passes neither a record nor handlers for
 * editing and deleting, and so shows no badge and no icon buttons.
 */
interface CategoryRowProps {
  name: string
  /** Undefined for the row that stands for all categories. */
  category?: MenuCategory
  /**
   * Undefined while the dishes are loading, which leaves the place blank. A category without
   * dishes shows 0, so the two cases look different.
   */
  count?: number
  isSelected: boolean
  onSelect: () => void
  onEdit?: () => void
  onDelete?: () => void
}

/**
 * The icon buttons stand beside the selecting button, not inside it, since HTML allows no button
 * within a button. A click on them therefore doesn't select the row.
 */
const CategoryRow = ({ name, category, count, isSelected, onSelect, onEdit, onDelete }: CategoryRowProps) => (
  <li
    className={`flex items-center rounded-md border-l-4 ${isSelected ? 'border-accent bg-sunken' : 'border-transparent hover:bg-sunken'}`}
  >
    <button
      type="button"
      aria-pressed={isSelected}
      className="flex min-h-11 min-w-0 flex-1 items-center gap-2 px-3 py-2 text-left"
      onClick={onSelect}
    >
      <span className="min-w-0 flex-1">
        <span className="block truncate font-medium">{name}</span>
        {category?.description && <span className="block truncate text-faint text-xs">{category.description}</span>}
      </span>
      {category && <ActiveBadge isActive={category.isActive} />}
      <span className="w-8 text-right text-sm tabular-nums">{count}</span>
    </button>
    {onEdit && <IconButton icon={Pencil} label={`${name}: Düzenle`} onClick={onEdit} />}
    {onDelete && <IconButton icon={Trash2} label={`${name}: Sil`} onClick={onDelete} />}
  </li>
)
