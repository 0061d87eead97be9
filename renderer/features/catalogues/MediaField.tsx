/*
 * Lets the user add, remove and reorder the media of an item while the form is being edited. The
 * list belongs to the parent: each action hands `onChange` a function from the current list to the
 * next one, and nothing is kept here. Chosen files are uploaded first, and only the name and kind
 * of the stored file enter the list. Thumbnails then find their address from that name.
 */
import { ArrowLeft, ArrowRight, Film, ImageIcon, Plus, X } from 'lucide-react'
import { useRef } from 'react'
import { toast } from 'react-hot-toast'
import { CatalogMediaType } from '@/services/enums/catalogues'
import { Button, IconButton } from '@/ui/Button'
import { FileInput } from '@/ui/FileInput'
import { usePictureUpload } from '@/ui/pictures'
import { showUploadFailure } from '@/ui/showFailure'
import { useFilePreview } from '@/ui/storedFiles'
import { ToneBadge } from '@/ui/ToneBadge'
import { useUpload } from '@/ui/useUpload'
import { type ItemForm, moved } from './itemForm'

type Media = ItemForm['media']

interface MediaFieldProps {
  media: Media
  /**
   * Takes a function instead of a finished list because uploads end later than they start. A list
   * captured at the start would bring back media that were removed in the meantime.
   */
  onChange: (change: (media: Media) => Media) => void
}

/**
 * Kept outside the component since it depends on no props or state; it gives the upload failure
 * its two texts, one for size and one for the rest.
 */
const showFailure = (error: unknown) =>
  showUploadFailure(error, 'Dosya boyutu çok büyük (maks 50MB)', 'Medya yüklenirken hata oluştu')

/** The pictures and videos of a catalogue's item, in their order. */
export function MediaField({ media, onChange }: MediaFieldProps) {
  // The file input is hidden, so the button needs this ref to open the file dialog through a
  // click.
  const chooser = useRef<HTMLInputElement>(null)
  const send = usePictureUpload('catalog')
  const upload = useUpload()
  // Uploads one file after another, so the media are appended in the order in which the files were
  // chosen. Each is added as soon as it is stored: if the third of three files fails, the first
  // two stay in the list and the success message isn't shown.
  const add = async (files: File[], signal: AbortSignal) => {
    for (const file of files) {
      // Anything that isn't a video counts as a picture, also a file whose type the browser leaves
      // empty. 'video/mp4' gives Video, '' gives Picture.
      const mediaType = file.type.startsWith('video/') ? CatalogMediaType.Video : CatalogMediaType.Picture
      const objectName = await send(file, signal)
      // Must stay after the `await`, as the list refers to media by the name that the upload
      // returns. That name is also the React key and what removal matches on.
      onChange(before => [...before, { objectName, mediaType }])
    }
    toast.success('Medya yüklendi')
  }
  return (
    <section>
      <div className="mb-2 flex items-center justify-between">
        <h3 className="font-medium text-sm">Medya (görsel / video)</h3>
        <Button
          look="secondary"
          size="sm"
          icon={Plus}
          busy={upload.busy && 'Yükleniyor...'}
          onClick={() => chooser.current?.click()}
        >
          Medya Ekle
        </Button>
        <FileInput
          ref={chooser}
          hidden
          multiple
          accept="image/*,video/*"
          aria-label="Medya"
          onChoose={files => upload.run(signal => add(files, signal), showFailure)}
        />
      </div>
      {media.length === 0 && <p className="text-faint text-sm">Henüz medya eklenmedi</p>}
      <ul className="flex flex-wrap gap-3">
        {media.map(({ objectName, mediaType }, index) => (
          <li key={objectName} className="relative size-28 overflow-hidden rounded-md border border-line bg-sunken">
            <Thumbnail objectName={objectName} isVideo={mediaType === CatalogMediaType.Video} />
            <IconButton
              icon={X}
              label={`Kaldır: medya ${index + 1}`}
              title="Kaldır"
              className="absolute top-1 right-1 size-6! bg-raised"
              onClick={() => onChange(before => before.filter(medium => medium.objectName !== objectName))}
            />
            <span className="absolute inset-x-1 bottom-1 flex justify-between">
              <IconButton
                icon={ArrowLeft}
                label={`Öne al: medya ${index + 1}`}
                className="size-6! bg-raised"
                disabled={index === 0}
                onClick={() => onChange(before => moved(before, index, -1))}
              />
              <IconButton
                icon={ArrowRight}
                label={`Arkaya al: medya ${index + 1}`}
                className="size-6! bg-raised"
                disabled={index === media.length - 1}
                onClick={() => onChange(before => moved(before, index, 1))}
              />
            </span>
          </li>
        ))}
      </ul>
    </section>
  )
}

/**
 * Draws a still view of one stored file. A video is muted and has neither controls nor autoplay,
 * so the badge is what tells it from a picture.
 */
function Thumbnail({ objectName, isVideo }: { objectName: string; isVideo: boolean }) {
  // Called before the branch on `isVideo`, as hooks must run in the same order on each render. As
  // long as there is no address, an icon fills the tile.
  const address = useFilePreview(objectName)
  if (!isVideo)
    return address ? (
      <img src={address} alt="" className="size-full object-cover" />
    ) : (
      <ImageIcon aria-hidden className="m-auto h-full text-faint" />
    )
  return (
    <>
      {address ? (
        <video src={address} muted className="size-full object-cover" />
      ) : (
        <Film aria-hidden className="m-auto h-full text-faint" />
      )}
      <span className="absolute top-1 left-1">
        <ToneBadge tone="indigo">Video</ToneBadge>
      </span>
    </>
  )
}
