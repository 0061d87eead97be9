/*
 * Shows a catalogue's items as rows that can be moved, edited or deleted, and holds whichever
 * dialog is open over the list. Rows keep no state: they report clicks to the list, which either
 * opens a dialog for that row or works out a new order with `moved` and sends the ids. Once a
 * reorder succeeds, the new order is written into the cached catalogue, and the list draws from
 * that when the catalogue comes back as its prop.
 */
import { useQueryClient } from '@tanstack/react-query'
import { ArrowDown, ArrowUp, ImageIcon, Pencil, Plus, Trash2 } from 'lucide-react'
import { memo, useState } from 'react'
import { type Catalog, type CatalogItem, catalogApi, catalogQuery } from '@/services/api/catalogues'
import { CatalogMediaType } from '@/services/enums/catalogues'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { Panel } from '@/ui/Panel'
import { factsIn } from '@/ui/seenFacts'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { ItemDialog } from './ItemDialog'
import { moved } from './itemForm'

/**
 * What the open dialog works on. 'edit' without an item opens the dialog for a new one; 'delete'
 * shows nothing unless an item is set.
 */
interface Opened {
  item?: CatalogItem
  to: 'edit' | 'delete'
}

/** Items in the order of the catalogue. Memoised: typing in the catalogue's name field doesn't render the list. */
export const ItemList = memo(({ catalog }: { catalog: Catalog }) => {
  // A single state serves both dialogs, so the edit and delete dialogs can't be open together.
  // Null means that neither is.
  const [opened, setOpened] = useState<Opened | null>(null)
  const close = () => setOpened(null)
  const queryClient = useQueryClient()
  // `toSorted` returns a copy, so the array inside the catalogue isn't changed in place. The row
  // indexes passed to `moved` refer to this sorted array, not to the order in which the items
  // arrived.
  const items = (catalog.items ?? []).toSorted((a, b) => a.displayOrder - b.displayOrder)
  // Sends the ids of the whole list in their new order, not just the row that moved. On success
  // each item's place in `ids` becomes its `displayOrder`: for ['c', 'a', 'b'], c gets 0, a gets 1
  // and b gets 2. If the catalogue isn't cached, the updater returns undefined and the cache stays
  // as it is.
  const reorder = useWrite({
    send: catalogApi.reorderItems,
    changes: ['store'],
    failed: 'Sıralama güncellenemedi',
    // The next move may come before the catalogue is fetched again, and must start from the new order.
    onDone: (_, ids) =>
      queryClient.setQueryData(
        catalogQuery(catalog.id).queryKey,
        now => now && { ...now, items: now.items?.map(item => ({ ...item, displayOrder: ids.indexOf(item.id) })) },
      ),
  })
  // While nothing is open both names are undefined, so neither dialog below is drawn.
  const { item, to } = opened ?? {}
  return (
    <>
      <Panel
        title={`Ürün Kalemleri (${items.length})`}
        actions={
          <Button icon={Plus} onClick={() => setOpened({ to: 'edit' })}>
            Yeni Kalem
          </Button>
        }
        empty={items.length === 0 && 'Henüz ürün kalemi eklenmemiş'}
      >
        <ul className="divide-y divide-line">
          {items.map((row, index) => (
            <ItemRow
              key={row.id}
              item={row}
              isFirst={index === 0}
              isLast={index === items.length - 1}
              isMoving={reorder.isPending}
              onMove={by => reorder.run(moved(items, index, by).map(({ id }) => id))}
              onOpen={next => setOpened({ item: row, to: next })}
            />
          ))}
        </ul>
      </Panel>
      {to === 'edit' && <ItemDialog catalogId={catalog.id} item={item} onClose={close} />}
      {item && to === 'delete' && (
        <ConfirmWrite
          title="Kalemi Sil"
          message={`"${item.name}" kalemini silmek istediğinize emin misiniz?`}
          confirmText="Sil"
          send={() => catalogApi.deleteItem(item.id)}
          seen={factsIn(catalogQuery(catalog.id), ({ items: now }) => {
            // Looks the item up by id in the catalogue it is given. If the item is gone, the empty
            // object makes all four facts undefined instead of throwing. `displayOrder` isn't
            // among the facts, so moving the item doesn't alter them.
            const { name, description, media, technicalValues } = now?.find(({ id }) => id === item.id) ?? {}
            return [name, description, media?.length, technicalValues]
          })}
          changes={['store']}
          done="Kalem silindi"
          failed="Kalem silinemedi"
          onClose={close}
        />
      )}
    </>
  )
})

interface ItemRowProps {
  item: CatalogItem
  isFirst: boolean
  isLast: boolean
  /**
   * Disables the arrows of every row while a reorder is being sent, so that a second move can't
   * start from an order that is about to change.
   */
  isMoving: boolean
  /**
   * Takes the offset from the row's own place: -1 swaps it with the row above, 1 with the row
   * below.
   */
  onMove: (by: -1 | 1) => void
  onOpen: (to: Opened['to']) => void
}

const ItemRow = ({ item, isFirst, isLast, isMoving, onMove, onOpen }: ItemRowProps) => {
  // The defaults let an item that comes without these lists be drawn with counts of 0.
  const { name, description, media = [], technicalValues = [] } = item
  // Videos are passed over, so an item that has only videos shows the icon instead.
  const picture = media.find(({ type }) => type === CatalogMediaType.Picture)?.url
  return (
    <li className="-mx-1 flex items-center gap-3 px-1 py-2 [contain-intrinsic-size:auto_5rem] [content-visibility:auto]">
      <span className="flex flex-col">
        <IconButton
          icon={ArrowUp}
          label={`Yukarı taşı: ${name}`}
          title="Yukarı taşı"
          disabled={isFirst || isMoving}
          onClick={() => onMove(-1)}
        />
        <IconButton
          icon={ArrowDown}
          label={`Aşağı taşı: ${name}`}
          title="Aşağı taşı"
          disabled={isLast || isMoving}
          onClick={() => onMove(1)}
        />
      </span>
      <span className="flex size-14 shrink-0 items-center justify-center overflow-hidden rounded-md bg-sunken text-faint">
        {picture ? (
          <img src={picture} alt="" loading="lazy" className="size-full object-cover" />
        ) : (
          <ImageIcon size={20} aria-hidden />
        )}
      </span>
      <div className="min-w-0 flex-1">
        <p className="flex items-center gap-2">
          <span className="truncate font-medium" title={name}>
            {name}
          </span>
          {item.productId && <ToneBadge tone="indigo">Ürün bağlı</ToneBadge>}
        </p>
        {description && <p className="truncate text-muted text-sm">{description}</p>}
        <p className="text-faint text-xs">
          {media.length} medya · {technicalValues.length} teknik özellik
        </p>
      </div>
      <IconButton icon={Pencil} label={`Düzenle: ${name}`} title="Düzenle" onClick={() => onOpen('edit')} />
      <IconButton icon={Trash2} label={`Sil: ${name}`} title="Sil" onClick={() => onOpen('delete')} />
    </li>
  )
}
