/*
 * One draggable row of the gallery, with thumbnail, file name, position and delete button. It
 * reports drag events to its parent and keeps no drag state of its own. The position is stored
 * from 0 and displayed from 1, so a displayOrder of 0 reads as 1.
 */
import { GripVertical, ImageIcon, Trash2 } from 'lucide-react'
import { type DragEvent, useState } from 'react'
import type { SalonImage } from '@/services/api/salons'
import { IconButton } from '@/ui/Button'
import { ToneBadge } from '@/ui/ToneBadge'
import { maskImageFileName } from './profileRules'

interface GalleryRowProps {
  image: SalonImage
  isDragged: boolean
  onDragStart: () => void
  onDragEnd: () => void
  onDrop: () => void
  isRemoving: boolean
  onRemove: () => void
}

/**
 * Browsers refuse a drop on an element unless its dragover event is cancelled; without this onDrop
 * would never fire.
 */
const allowDrop = (event: DragEvent) => event.preventDefault()

/**
 * What remains in drag is onDragStart and onDragEnd, which are spread onto the list item.
 */
export function GalleryRow({ image, isDragged, isRemoving, onRemove, onDrop, ...drag }: GalleryRowProps) {
  const name = maskImageFileName(image.imageUrl)
  return (
    <li
      draggable
      className={`flex cursor-grab items-center gap-3 rounded-md border p-2 ${isDragged ? 'border-accent opacity-50' : 'border-line'}`}
      onDragOver={allowDrop}
      onDrop={event => {
        // Keeps the browser from handling the drop itself, which for some content means opening
        // it.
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

function Thumbnail({ address }: { address: string }) {
  // Set when the picture fails to load, after which an icon takes its place. The image is marked
  // as not draggable because browsers let images be dragged by themselves, and the user should
  // pick up the row.
  const [isBroken, setBroken] = useState(false)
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
