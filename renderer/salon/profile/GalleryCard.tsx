/*
 * Shows a salon's pictures and lets the user add, delete and reorder them. The pictures come from
 * the `images` prop and are never changed here; the card itself only remembers which row is being
 * dragged and whether the modal is open. A row reports its drag events to the card, which on a
 * drop sends the ids to the server in their new order.
 */
import { GripVertical, ImageIcon, Plus, Trash2 } from 'lucide-react'
import { type DragEvent, useState } from 'react'
import { type SalonImage, salonsApi } from '@/services/api/salons'
import { Button, IconButton } from '@/ui/Button'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { AddSalonImageModal } from './AddSalonImageModal'
import { maskImageFileName, movePicture } from './profileForm'

export function GalleryCard({ salonId, images }: { salonId: string; images: readonly SalonImage[] }) {
  const [isAdding, setAdding] = useState(false)
  // Null while no row is being dragged.
  const [draggedId, setDraggedId] = useState<string | null>(null)
  const refreshes = [['salon-profile', salonId]]
  const reorder = useWrite({
    send: (imageIds: string[]) => salonsApi.reorderImages(salonId, imageIds),
    refreshes,
    done: 'Gorsel sirasi guncellendi',
    failed: 'Siralama guncellenirken hata olustu',
  })
  const remove = useWrite({
    send: (imageId: string) => salonsApi.removeImage(imageId),
    refreshes,
    done: 'Gorsel silindi',
    failed: 'Gorsel silinirken hata olustu',
  })
  // Sorted into a copy, so the caller's array keeps its order. `displayOrder` counts from 0: a
  // picture with 0 is labelled "Sira: 1".
  const shown = images.toSorted((a, b) => a.displayOrder - b.displayOrder)
  const dropOn = (targetId: string) => {
    setDraggedId(null)
    // `draggedId` still holds the value of this render, although the state was cleared a line
    // earlier. It is null if the dropped thing isn't one of the rows, such as a file from the
    // desktop.
    if (!draggedId || draggedId === targetId) return
    const ids = shown.map(({ id }) => id)
    reorder.run(movePicture(ids, draggedId, targetId))
  }
  return (
    <section className="rounded-lg border border-line bg-surface p-4 shadow-card">
      <div className="mb-3 flex items-center justify-between">
        <h2 className="font-semibold text-lg">İşletme Gorselleri</h2>
        <Button look="secondary" icon={Plus} onClick={() => setAdding(true)}>
          Ekle
        </Button>
      </div>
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
    </section>
  )
}

interface GalleryRowProps {
  image: SalonImage
  isDragged: boolean
  onDragStart: () => void
  /**
   * Also called when the drag is cancelled or ends outside the list, where no drop follows, so the
   * row loses its highlight then too.
   */
  onDragEnd: () => void
  onDrop: () => void
  /**
   * The same for all rows: while one picture is being deleted, every delete button is disabled.
   */
  isRemoving: boolean
  onRemove: () => void
}

/**
 * Browsers refuse a drop unless `dragover` is cancelled; without this `onDrop` would not be
 * called.
 */
const allowDrop = (event: DragEvent) => event.preventDefault()

/**
 * `drag` holds the remaining handlers, `onDragStart` and `onDragEnd`, which go to the list item as
 * they are.
 */
function GalleryRow({ image, isDragged, isRemoving, onRemove, onDrop, ...drag }: GalleryRowProps) {
  const name = maskImageFileName(image.imageUrl)
  return (
    <li
      draggable
      className={`flex cursor-grab items-center gap-3 rounded-md border p-2 ${isDragged ? 'border-accent opacity-50' : 'border-line'}`}
      onDragOver={allowDrop}
      onDrop={event => {
        // Keeps the browser from handling the drop itself, for example by opening a dropped file.
        event.preventDefault()
        onDrop()
      }}
      {...drag}
    >
      <GripVertical size={18} aria-hidden className="shrink-0 text-faint" />
      <Thumbnail address={image.imageUrl} />
      <div className="min-w-0 flex-1">
        <p className="flex items-center gap-2">
          <span className="truncate" title={name}>
            {name}
          </span>
          {image.isPrimary && <ToneBadge tone="purple">Ana</ToneBadge>}
        </p>
        <p className="text-faint text-sm">Sira: {image.displayOrder + 1}</p>
      </div>
      <IconButton icon={Trash2} label="Sil" disabled={isRemoving} onClick={onRemove} />
    </li>
  )
}

/**
 * The image isn't draggable, so a drag that starts on it moves the whole row.
 */
function Thumbnail({ address }: { address: string }) {
  const [isBroken, setBroken] = useState(false)
  // As large as the image it replaces, so the row keeps its height.
  if (isBroken) return <ImageIcon size={64} strokeWidth={1} aria-hidden className="shrink-0 text-faint" />
  return (
    <img
      src={address}
      alt=""
      draggable={false}
      className="size-16 shrink-0 rounded-md object-cover"
      onError={() => setBroken(true)}
    />
  )
}
