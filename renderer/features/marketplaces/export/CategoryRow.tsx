/*
 * Shows one of our categories with its product count and current mapping and, when opened, the
 * marketplace's category tree to pick from. The row keeps no state: the caller decides whether it
 * is open and receives a pick as a complete mapping. The tree is a component of its own, so that
 * its query belongs to the open row and not to each row of the list.
 */
import { useQuery } from '@tanstack/react-query'
import { marketplaceApi } from '@/services/api/marketplace'
import type { CategoryMapping } from '@/services/api/marketplaceExport'
import type { ProductCategory } from '@/services/api/products'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { serverErrorText } from '@/utils/apiErrors'
import { CategoryTreePicker } from './CategoryTreePicker'
import { MappingState } from './MappingState'

interface CategoryRowProps {
  connectionId: string
  category: ProductCategory
  /** Picked, but not saved yet. */
  edit: CategoryMapping | undefined
  saved: CategoryMapping | undefined
  /**
   * Held by the caller, which can thus close this row when another one is opened or after a pick.
   */
  isOpen: boolean
  onToggle: () => void
  onPick: (mapping: CategoryMapping) => void
}

export function CategoryRow({
  connectionId,
  category: { id, name, productCount },
  edit,
  saved,
  isOpen,
  onToggle,
  onPick,
}: CategoryRowProps) {
  // The unsaved pick hides the saved mapping. With neither, the label is undefined and the button
  // offers to map instead of to change. The label prefers the full path and falls back to the name
  // if the path is empty.
  const current = edit ?? saved
  return (
    <li className="py-3">
      <div className="flex flex-wrap items-center gap-3">
        <span className="w-48 min-w-0">
          {name}
          <span className="block text-faint text-sm">{productCount} ürün</span>
        </span>
        <MappingState
          label={current && (current.marketplaceCategoryPath || current.marketplaceCategoryName)}
          isEdit={edit !== undefined}
        />
        <Button look="secondary" size="sm" aria-expanded={isOpen} aria-label={`${name}: eşle`} onClick={onToggle}>
          {current ? 'Değiştir' : 'Eşle'}
        </Button>
      </div>
      {isOpen && (
        <div className="mt-3">
          <CategoryTree
            connectionId={connectionId}
            onPick={category => {
              // Two kinds of id meet here: `id` is our category from the props, while `category`
              // is the marketplace's, as picked in the tree.
              onPick({
                ourCategoryId: id,
                marketplaceCategoryId: category.id,
                marketplaceCategoryName: category.name,
                marketplaceCategoryPath: category.path,
                isActive: true,
              })
            }}
          />
        </div>
      )}
    </li>
  )
}

/**
 * Taken from the picker's own props, so a change to its handler shows up here as a type error and
 * not as a second definition that has drifted apart.
 */
type PickHandler = Parameters<typeof CategoryTreePicker>[0]['onPick']

/**
 * The tree has thousands of categories. It is fetched when the user opens it, and again after the server has renewed
 * its copy.
 */
function CategoryTree({ connectionId, onPick }: { connectionId: string; onPick: PickHandler }) {
  // The key holds the connection but not our category, so all rows share one cached tree. A second
  // row opened while the tree is in the cache can show it at once.
  const tree = useQuery({
    queryKey: ['marketplace', 'category-tree', connectionId],
    queryFn: () => marketplaceApi.getTrendyolCategories(connectionId),
    meta: { shows: ['store'] },
  })
  return (
    <QueryView
      query={tree}
      loading={<LoadingState message="Ağaç yükleniyor…" />}
      errorText={serverErrorText(tree.error, 'Trendyol kategori ağacı yüklenemedi.')}
    >
      {nodes => <CategoryTreePicker nodes={nodes} onPick={onPick} />}
    </QueryView>
  )
}
