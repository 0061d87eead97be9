import { useQueryClient } from '@tanstack/react-query'
import { ImageIcon, ImagePlus, X } from 'lucide-react'
import toast from 'react-hot-toast'
import { filesApi } from '@/services/api/files'
import { failureWithText } from '@/utils/apiErrors'
import { shrinkImageForUpload } from '@/utils/images'
import { IconButton } from './Button'
import { FileInput } from './FileInput'
import { Spinner } from './Spinner'
import { showUploadFailure } from './showFailure'
import { filePreviewQuery, useFilePreview } from './storedFiles'
import { useUpload } from './useUpload'

/** Shrinks and uploads a chosen picture, and returns the name under which it is stored. */
export function usePictureUpload(folder: string) {
  const queryClient = useQueryClient()
  return async (file: File, signal?: AbortSignal): Promise<string> => {
    const data = await filesApi.upload(await shrinkImageForUpload(file), folder, signal)
    if (!data.objectName) throw failureWithText(undefined, 'Yüklenen görsel adresi alınamadı')
    // Shows the picture at once, even to an administrator in a foreign business, who may not fetch its address.
    if (data.previewUrl) queryClient.setQueryData(filePreviewQuery(data.objectName).queryKey, data.previewUrl)
    return data.objectName
  }
}

/** A failure is ignored: it only leaves an unused file on the server. */
const discard = (objectName: string) => filesApi.delete(objectName).catch(() => {})

/** Call it only after the save. If the user gives the form up, the record still needs its pictures. */
export const discardDroppedPictures = (before: readonly string[], after: readonly string[]) =>
  before.filter(name => !after.includes(name)).forEach(discard)

export const showPictureFailure = (error: unknown, reason = 'Görsel yüklenirken hata oluştu') =>
  showUploadFailure(error, 'Dosya boyutu çok büyük. Görseller için maks: 10MB', reason)

interface PictureTileProps {
  objectName: string
  alt: string
  removeLabel: string
  isLocked?: boolean
  onRemove: () => void
}

export const PictureTile = ({ objectName, alt, removeLabel, isLocked, onRemove }: PictureTileProps) => (
  <div className="relative size-24 overflow-hidden rounded-md border border-line bg-sunken">
    <Picture objectName={objectName} alt={alt} />
    {!isLocked && (
      <IconButton
        icon={X}
        label={removeLabel}
        className="absolute top-1 right-1 size-6! bg-raised"
        onClick={onRemove}
      />
    )}
  </div>
)

function Picture({ objectName, alt }: { objectName: string; alt: string }) {
  const address = useFilePreview(objectName)
  if (address) return <img src={address} alt={alt} className="size-full object-cover" />
  return <ImageIcon aria-label={alt} className="m-auto h-full animate-pulse text-faint" />
}

interface AddPictureTileProps {
  isBusy: boolean
  isLocked?: boolean
  /** Names the field where a page has several. */
  label?: string
  multiple?: boolean
  onChoose: (files: File[]) => void
}

export const AddPictureTile = ({ isBusy, isLocked = isBusy, label, multiple, onChoose }: AddPictureTileProps) => (
  <label
    className={`flex size-24 flex-col items-center justify-center gap-1 rounded-md border border-line-strong border-dashed text-muted text-sm focus-within:outline-2 focus-within:outline-focus ${
      isLocked ? 'opacity-60' : 'cursor-pointer hover:bg-sunken'
    }`}
  >
    {isBusy ? <Spinner size="sm" /> : <ImagePlus size={20} aria-hidden />}
    Resim Ekle
    <FileInput accept="image/*" aria-label={label} multiple={multiple} disabled={isLocked} onChoose={onChoose} />
  </label>
)

interface PicturesFieldProps {
  label: string
  hint?: string
  most: number
  /** The server's folder for the pictures. */
  folder: string
  /** The word for one picture, such as "Ürün görseli". */
  alt: string
  /** Object names. */
  images: string[]
  onChange: (change: (images: string[]) => string[]) => void
  /** Object names in the stored record. Their files must outlive a form that is given up. */
  storedImages: readonly string[]
  /**
   * Deletes no files. Needed in a foreign business, whose files can't be deleted, and after a failed save, because the
   * new files may belong to the record by now.
   */
  keepsFiles?: boolean
  done: string
}

/** The pictures of a record in its form. */
export function PicturesField({
  label,
  hint,
  most,
  folder,
  alt,
  images,
  onChange,
  storedImages,
  keepsFiles = false,
  done,
}: PicturesFieldProps) {
  const send = usePictureUpload(folder)
  const upload = useUpload()
  const add = async (files: File[], signal: AbortSignal) => {
    for (const file of files.slice(0, most - images.length)) {
      const name = await send(file, signal)
      onChange(before => [...before, name])
    }
    toast.success(done)
  }
  const remove = (name: string) => {
    onChange(before => before.filter(image => image !== name))
    if (!keepsFiles && !storedImages.includes(name)) discard(name)
  }
  return (
    <fieldset>
      <legend className="mb-1 font-medium text-sm">{label}</legend>
      {hint && <p className="mb-2 text-faint text-xs">{hint}</p>}
      <ul className="flex flex-wrap gap-3">
        {images.map((name, index) => (
          <li key={name}>
            <PictureTile
              objectName={name}
              alt={most > 1 ? `${alt} ${index + 1}` : alt}
              removeLabel={`Görsel ${index + 1}: kaldır`}
              onRemove={() => remove(name)}
            />
          </li>
        ))}
        {images.length < most && (
          <li>
            <AddPictureTile
              isBusy={upload.busy}
              multiple={most > 1}
              onChoose={files => upload.run(signal => add(files, signal), showPictureFailure)}
            />
          </li>
        )}
      </ul>
    </fieldset>
  )
}
