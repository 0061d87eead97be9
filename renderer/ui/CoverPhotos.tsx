import { ImageIcon, ImageUp, type LucideIcon, Star, Trash2 } from 'lucide-react'
import type { ReactNode } from 'react'
import toast from 'react-hot-toast'
import { buildPublicFileUrl } from '@/services/connection'
import { readApiError } from '@/utils/apiErrors'
import { coverOf, type PhotoWithCover, withCover, withoutPhoto, withPhoto } from '@/utils/coverPhotos'
import { buttonClass, IconButton } from './Button'
import { FileInput } from './FileInput'
import { showPictureFailure, usePictureUpload } from './pictures'
import { Spinner } from './Spinner'
import { ToneBadge } from './ToneBadge'
import { useUpload } from './useUpload'

/** Some records hold the name of the stored file in `url` instead of an address. */
function photoAddress({ objectName, url = '' }: Partial<PhotoWithCover>) {
  const name = objectName || (/^tenants\//i.test(url) && url)
  return name ? buildPublicFileUrl(name) : url
}

interface CoverPhotoProps {
  photos?: readonly Partial<PhotoWithCover>[] | null
  alt: string
  /** Shown if there is no cover. */
  icon?: LucideIcon
  className?: string
  /** Lies on top of the photo. */
  children?: ReactNode
}

/** The top of a card: the record's cover, or a low strip where it has none. */
export function CoverPhoto({ photos, alt, icon: Icon = ImageIcon, className = '', children }: CoverPhotoProps) {
  const cover = coverOf(photos)
  return (
    <div
      className={`relative -mx-4 -mt-4 shrink-0 overflow-hidden rounded-t-lg bg-sunken ${cover ? 'h-36' : 'h-12'} ${className}`}
    >
      {cover ? (
        <img src={photoAddress(cover)} alt={alt} loading="lazy" className="size-full object-cover" />
      ) : (
        <Icon size={24} aria-hidden className="m-auto h-full text-faint" />
      )}
      {children}
    </div>
  )
}

interface CoverPhotosProps {
  label: string
  /** The server's folder for the photos. */
  folder: string
  /** The accepted file types, as in a file field. */
  accept?: string
  photos: readonly PhotoWithCover[]
  onChange: (change: (photos: readonly PhotoWithCover[]) => PhotoWithCover[]) => void
}

const showFailure = (error: unknown) => showPictureFailure(error, readApiError(error).text)

/** The photos of a record in its form, one of which is its cover. */
export function CoverPhotos({ label, folder, accept = 'image/*', photos, onChange }: CoverPhotosProps) {
  const send = usePictureUpload(folder)
  const upload = useUpload()
  const add = async (files: File[], signal: AbortSignal) => {
    for (const file of files) {
      const objectName = await send(file, signal)
      onChange(before => withPhoto(before, { url: buildPublicFileUrl(objectName), objectName }))
    }
    toast.success('Görsel(ler) yüklendi')
  }
  return (
    <fieldset aria-label={label}>
      <div className="mb-2 flex items-center justify-between gap-3">
        <span className="font-medium text-sm">{label}</span>
        <label
          className={`${buttonClass({ look: 'secondary', size: 'sm' })} focus-within:outline-2 focus-within:outline-focus ${upload.busy ? 'opacity-60' : 'cursor-pointer'}`}
        >
          {upload.busy ? <Spinner size="sm" /> : <ImageUp size={16} aria-hidden />}
          {upload.busy ? 'Yükleniyor…' : 'Görsel Yükle'}
          <FileInput
            accept={accept}
            multiple
            disabled={upload.busy}
            onChoose={files => upload.run(signal => add(files, signal), showFailure)}
          />
        </label>
      </div>
      <PhotoGrid photos={photos} onChange={changed => onChange(() => changed)} />
    </fieldset>
  )
}

interface PhotoGridProps {
  photos: readonly PhotoWithCover[]
  onChange: (photos: PhotoWithCover[]) => void
}

/** A form's photos, each with buttons that make it the cover or remove it. */
export const PhotoGrid = ({ photos, onChange }: PhotoGridProps) =>
  photos.length === 0 ? (
    <p className="text-faint">Henüz görsel eklenmedi.</p>
  ) : (
    <ul className="grid grid-cols-[repeat(auto-fill,minmax(9rem,1fr))] gap-3">
      {photos.map((photo, index) => (
        // The same address may occur twice.
        <li key={`${index} ${photo.url}`} className="overflow-hidden rounded-md border border-line bg-sunken">
          <div className="relative h-24">
            <img src={photoAddress(photo)} alt={`Görsel ${index + 1}`} className="size-full object-cover" />
            {photo.isCover && (
              <ToneBadge tone="green" className="absolute top-1 left-1">
                Kapak
              </ToneBadge>
            )}
          </div>
          <div className="flex justify-end">
            {!photo.isCover && (
              <IconButton icon={Star} label="Kapak yap" onClick={() => onChange(withCover(photos, photo))} />
            )}
            <IconButton icon={Trash2} label="Kaldır" onClick={() => onChange(withoutPhoto(photos, photo))} />
          </div>
        </li>
      ))}
    </ul>
  )
