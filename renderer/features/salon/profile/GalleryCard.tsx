/*
 * Shows the salon's pictures in their display order and lets the user add, remove and reorder them
 * by dragging. Dragging stores the picked-up id in state, and a drop computes the new order, keeps
 * it in a ref and starts a write that reads the ref. The rows themselves follow the images prop,
 * so a new order becomes visible when the parent passes updated pictures.
 */
import { Plus } from 'lucide-react'
import { useRef, useState } from 'react'
import { type SalonImage, salonsApi } from '@/services/api/salons'
import { Button } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { useWrite } from '@/ui/useWrite'
import { AddSalonImageModal } from './AddSalonImageModal'
import { GalleryRow } from './GalleryRow'
import { movePicture } from './profileRules'

export function GalleryCard({ salonId, images }: { salonId: string; images: readonly SalonImage[] }) {
  const [isAdding, setAdding] = useState(false)
  const [draggedId, setDraggedId] = useState<string | null>(null)
  const changes = ['settings'] as const
  /** The order that the user wants, until `images` arrives in that order. `of` is the list that it was made from. */
  const wanted = useRef<{ of: typeof images; ids: string[] }>(undefined)
  const reorder = useWrite({
    async send() {
      // Starts undefined, so the first pass always sends. If a drop replaces the ref's object
      // during the request, the two differ and the loop sends the newer order; otherwise they are
      // equal and it ends. The requests run one after another, so an older order can't arrive
      // last.
      let sent: typeof wanted.current
      // Another picture may be dropped while the order is being saved.
      while (wanted.current && wanted.current !== sent) {
        sent = wanted.current
        await salonsApi.reorderImages(salonId, sent.ids)
      }
    },
    changes,
    done: 'Gorsel sirasi guncellendi',
    failed: 'Siralama guncellenirken hata olustu',
    // Without this, the next drop would build on an order the server never accepted. Clearing it
    // makes that drop start from the order shown.
    onFailed() {
      wanted.current = undefined
    },
  })
  const remove = useWrite({
    send: (imageId: string) => salonsApi.removeImage(imageId),
    changes,
    done: 'Gorsel silindi',
    failed: 'Gorsel silinirken hata olustu',
  })
  // toSorted returns a new array; sorting in place would change the parent's list.
  const shown = images.toSorted((a, b) => a.displayOrder - b.displayOrder)
  const dropOn = (targetId: string) => {
    setDraggedId(null)
    // Nothing to do when the drag didn't start on one of these rows or ended where it began.
    // draggedId still has this render's value here, although the state was cleared just above.
    if (!draggedId || draggedId === targetId) return
    // While images is the same array, the rows still show the old order, so a second drop has to
    // build on the first one's result or it would undo it. Once a new array arrives, its own order
    // is the starting point.
    const ids = wanted.current?.of === images ? wanted.current.ids : shown.map(({ id }) => id)
    wanted.current = { of: images, ids: movePicture(ids, draggedId, targetId) }
    reorder.run(undefined)
  }
  return (
    <Panel
      title="İşletme Gorselleri"
      actions={
        <Button look="secondary" icon={Plus} onClick={() => setAdding(true)}>
          Ekle
        </Button>
      }
    >
      {shown.length === 0 ? (
        <div className="py-6 text-center text-muted">
          <p>Henuz gorsel eklenmemis</p>
          <Button look="quiet" onClick={() => setAdding(true)}>
            Ilk gorseli ekleyin
          </Button>
        </div>
      ) : (
        <>
          <ul className="space-y-2">
            {shown.map(image => (
              <GalleryRow
                key={image.id}
                image={image}
                isDragged={image.id === draggedId}
                onDragStart={() => setDraggedId(image.id)}
                onDragEnd={() => setDraggedId(null)}
                onDrop={() => dropOn(image.id)}
                isRemoving={remove.isPending}
                onRemove={() => remove.run(image.id)}
              />
            ))}
          </ul>
          <p className="mt-2 text-faint text-xs">* Gorselleri surukleyerek siralamalarini degistirebilirsiniz</p>
        </>
      )}
      {isAdding && (
        <AddSalonImageModal salonId={salonId} currentImageCount={images.length} onClose={() => setAdding(false)} />
      )}
    </Panel>
  )
}
