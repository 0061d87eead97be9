/*
 * Lets the user of a form add and remove attachments. The list and the functions that change it
 * come from the caller. A visible button opens the hidden file input, whose chosen files go to
 * `add` by way of `useUpload`, and each attachment in the list gets a tile with a remove button.
 */
import { ExternalLink, Paperclip, X } from 'lucide-react'
import { useRef } from 'react'
import { FileThumbnail } from './AttachmentViewer'
import { Button } from './Button'
import { FileInput } from './FileInput'
import { toViewedFile } from './storedFiles'
import { MAX_ATTACHMENTS, type useAttachments } from './useAttachments'
import { useUpload } from './useUpload'

type AttachmentPickerProps = Pick<ReturnType<typeof useAttachments>, 'attachments' | 'add' | 'remove'>

/** The file field of a form: `<AttachmentPicker {...useAttachments({ folder: 'checks' })} />`. */
export function AttachmentPicker({ attachments, add, remove }: AttachmentPickerProps) {
  // Browsers open their file dialog from a file input, so the visible button passes its press on
  // to this hidden one.
  const chooser = useRef<HTMLInputElement>(null)
  // While this is busy, the button gets a progress text, which also disables it, so that it can't
  // open the file dialog again in the meantime.
  const upload = useUpload()
  return (
    <div>
      <p className="mb-1 text-sm font-medium">
        Dosyalar ({attachments.length}/{MAX_ATTACHMENTS})
      </p>
      <div className="flex flex-wrap items-center gap-3">
        {attachments.map(({ objectName, address }) => (
          <AttachmentTile
            key={objectName}
            objectName={objectName}
            address={address}
            onRemove={() => remove(objectName)}
          />
        ))}
        {attachments.length < MAX_ATTACHMENTS && (
          <Button
            look="secondary"
            icon={Paperclip}
            busy={upload.busy && 'Yükleniyor...'}
            onClick={() => chooser.current?.click()}
          >
            Dosya Ekle
          </Button>
        )}
      </div>
      <FileInput
        ref={chooser}
        hidden
        multiple
        accept="image/*,.pdf"
        aria-label="Dosya seç"
        onChoose={files => upload.run(signal => add(files, signal))}
      />
    </div>
  )
}

interface AttachmentTileProps {
  objectName: string
  /**
   * While this is missing, the tile has no link, but its file can already be removed.
   */
  address?: string
  onRemove: () => void
}

/**
 * Invisible until the tile is hovered or the control itself has the keyboard focus. Hovering works
 * only inside an element with the class `group`.
 */
const CORNER =
  'absolute inline-flex size-6 items-center justify-center rounded-full bg-raised text-ink opacity-0 shadow-card group-hover:opacity-100 focus-visible:opacity-100'

function AttachmentTile({ objectName, address, onRemove }: AttachmentTileProps) {
  const file = toViewedFile(objectName, address)
  // An inner element clips the thumbnail, not the tile itself, because the remove button sticks
  // out over the tile's corner and would be cut off.
  return (
    <div className="group relative size-20 rounded-md border border-line" title={file.name}>
      <span className="block size-full overflow-hidden rounded-md">
        <FileThumbnail file={file} />
      </span>
      {address && (
        <a
          href={address}
          target="_blank"
          rel="noopener noreferrer"
          aria-label={`${file.name} dosyasını aç`}
          className={`${CORNER} bottom-1 left-1`}
        >
          <ExternalLink size={14} aria-hidden />
        </a>
      )}
      <button
        type="button"
        aria-label={`${file.name} dosyasını kaldır`}
        className={`${CORNER} -top-2 -right-2`}
        onClick={onRemove}
      >
        <X size={14} aria-hidden />
      </button>
    </div>
  )
}
