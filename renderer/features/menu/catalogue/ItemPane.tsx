/*
 * Shows the menu items of one category, or of the whole menu, and hosts the dialogs that add, edit
 * and delete them. One categoryId drives the query, the reordering and the facts for the deletion.
 * The approval filter belongs to the parent and is applied here to the loaded list, without
 * another request. ItemTable only reports clicks and moves; which item is edited or deleted is
 * state of this pane.
 */
import { useQuery } from '@tanstack/react-query'
import { Plus, Utensils } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { OnlineApprovalStatusSelect } from '@/features/products/ApprovalWidgets'
import { approvalFilterToStatus, type OnlineApprovalFilter } from '@/features/products/listingApproval'
import { type MenuCategory, type MenuItem, menuItemsApi, menuItemsQuery } from '@/services/api/menu'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EmptyState } from '@/ui/EmptyState'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { ItemDialog } from './ItemDialog'
import { ItemTable } from './ItemTable'
import { SubcategoryStrip } from './SubcategoryStrip'
import { useItemOrder } from './useItemOrder'

interface ItemPaneProps {
  /** Undefined for the whole menu. */
  category?: MenuCategory
  filter: OnlineApprovalFilter
  onFilter: (filter: OnlineApprovalFilter) => void
  hasApprovals: boolean
}

export function ItemPane({ category, filter, onFilter, hasApprovals }: ItemPaneProps) {
  // Null, not undefined, stands for the whole menu in the query and the order hook.
  const categoryId = category?.id ?? null
  const items = useQuery(menuItemsQuery(categoryId))
  const { isMoving, move } = useItemOrder(categoryId)
  // Undefined means closed, 'new' an empty form and an item the editing of that item. The dialog
  // takes undefined for a new record, so 'new' is translated when it's rendered.
  const [editing, setEditing] = useState<MenuItem | 'new'>()
  const [toDelete, setToDelete] = useState<MenuItem>()
  const status = approvalFilterToStatus(filter)
  // Also keeps the filter control visible when hasApprovals is false, so that an active filter can
  // still be switched off.
  const isFiltered = filter !== 'all'

  // In a narrow window the items stand below the categories: without scrolling, a chosen category would seem ignored.
  const header = useRef<HTMLElement>(null)
  useEffect(() => {
    // Skipped for the whole menu. With 'nearest' a header already in view doesn't move, and its
    // scroll margin of 40vh leaves room below it for the first items.
    if (categoryId) header.current?.scrollIntoView({ block: 'nearest', behavior: 'smooth' })
  }, [categoryId])

  return (
    <section aria-label="Menü Öğeleri" className="min-w-0">
      <header ref={header} className="mb-4 scroll-mb-[40vh] flex flex-wrap items-center gap-3">
        <h2 className="mr-auto font-semibold text-lg">Menü Öğeleri {category && `- ${category.name}`}</h2>
        {(hasApprovals || isFiltered) && (
          <div className="w-52">
            <OnlineApprovalStatusSelect value={filter} onChange={onFilter} />
          </div>
        )}
        <Button icon={Plus} onClick={() => setEditing('new')}>
          Yeni Menü Öğesi
        </Button>
      </header>
      {category && isFiltered && (
        <p className="mb-4 text-amber-ink text-sm">Onay filtresi açıkken sürükle-bırak sıralama kapalıdır.</p>
      )}
      {category && <SubcategoryStrip categoryId={category.id} />}
      <QueryView
        query={items}
        errorText="Menü öğeleri yüklenemedi"
        empty={
          <EmptyState
            icon={Utensils}
            title="Henüz menü öğesi eklenmemiş"
            description={'"Yeni Menü Öğesi" butonuna tiklayarak ekleyebilirsiniz'}
          />
        }
      >
        {all => {
          // Compares with the status that the filter maps to; for 'all' the list passes through
          // untouched.
          const shown = isFiltered ? all.filter(item => item.onlineApprovalStatus === status) : all
          // An empty menu has its own message in QueryView, so this one is for a filter that
          // matches nothing.
          if (shown.length === 0)
            return <p className="py-12 text-center text-muted">Seçili online onay durumunda menü öğesi yok.</p>
          // Moves are given as row positions, which are positions in the category only when its
          // full list is shown: under a filter, shown row 1 may be row 4 of the category. Moving
          // is therefore off under a filter, for the whole menu and while an earlier move is still
          // running.
          return (
            <ItemTable
              items={shown}
              onMove={category && !isFiltered && !isMoving ? move : undefined}
              onEdit={setEditing}
              onDelete={setToDelete}
            />
          )
        }}
      </QueryView>
      {editing && (
        <ItemDialog
          item={editing === 'new' ? undefined : editing}
          categoryId={category?.id ?? ''}
          hasApprovals={hasApprovals}
          onClose={() => setEditing(undefined)}
        />
      )}
      {toDelete && (
        <ConfirmWrite
          title="Menü Öğesi Sil"
          message={`${toDelete.name} menü öğesini silmek istediğinize emin misiniz?`}
          confirmText="Sil"
          cancelText="İptal"
          send={() => menuItemsApi.delete(toDelete.id)}
          seen={factsIn(menuItemsQuery(categoryId), all => {
            // Looked up in the list as it is when this runs, not taken from the clicked row. If
            // the item is no longer there, both facts are undefined.
            const now = all.find(({ id }) => id === toDelete.id)
            return [now?.name, now?.price]
          })}
          changes={['products']}
          done="Menü öğesi başarıyla silindi"
          failed="Menü öğesi silinirken hata oluştu"
          onClose={() => setToDelete(undefined)}
        />
      )}
    </section>
  )
}
