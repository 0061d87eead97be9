/*
 * Shows a product's pictures as a list of object names held by the parent, and lets the user add
 * or remove them up to a limit. Chosen files are shrunk and uploaded one after another, and each
 * new name goes to the parent at once, so the list grows while the batch still runs. Removing
 * takes the name out of the list first and then deletes the file, unless the stored product has
 * it. Both controls are disabled while the upload guard is busy.
 */
import { ImageIcon, ImagePlus, X } from 'lucide-react'
import toast from 'react-hot-toast'
import { filesApi } from '@/services/api/files'
import { IconButton } from '@/ui/Button'
import { Spinner } from '@/ui/Spinner'
import { useFilePreview } from '@/ui/storedFiles'
import type { useSingleFlight } from '@/ui/useSingleFlight'
import { readApiError } from '@/utils/apiErrors'
import { shrinkImageForUpload } from '@/utils/images'

const MOST_IMAGES = 5

interface ProductImagesProps {
  /** Object names. */
  images: string[]
  onChange: (images: string[]) => void
  /** Pictures of the stored product: they must outlive a form that is given up. */
  storedImages: readonly string[]
  upload: ReturnType<typeof useSingleFlight>
}

export function ProductImages({ images, onChange, storedImages, upload }: ProductImagesProps) {
  const add = async (files: File[]) => {
    // Files beyond the free places are left out: with 3 images and 4 files chosen, room is 2 and
    // only the first two are uploaded.
    const room = MOST_IMAGES - images.length
    // Grows here because images stays the list of the render that started the upload. Adding each
    // name to images instead would drop the ones uploaded before it in the same batch.
    let held = images
    try {
      for (const file of files.slice(0, room)) {
        const { data } = await filesApi.upload(await shrinkImageForUpload(file), 'products')
        held = [...held, data.objectName]
        onChange(held)
      }
      toast.success('Görseller yüklendi')
    } catch (error) {
      // The first failure ends the loop, but files uploaded before it stay in the list, since
      // onChange has already passed them on.
      const isTooLarge = readApiError(error).status === 413
      toast.error(isTooLarge ? 'Dosya boyutu çok büyük. Görseller için maks: 10MB' : 'Görsel yüklenirken hata oluştu', {
        id: 'product-image',
      })
    }
  }
  const remove = (name: string) => {
    onChange(images.filter(image => image !== name))
    // Nobody misses a file that stays behind.
    if (!storedImages.includes(name)) filesApi.delete(name).catch(() => {})
  }

  return (
    <fieldset>
      <legend className="mb-1 font-medium text-sm">Ürün Görselleri (Max {MOST_IMAGES})</legend>
      <ul className="flex flex-wrap gap-3">
        {images.map((name, index) => (
          <li key={name} className="relative size-24 overflow-hidden rounded-md border border-line bg-sunken">
            <Picture objectName={name} alt={`Ürün görseli ${index + 1}`} />
            <IconButton
              icon={X}
              label={`Görsel ${index + 1}: kaldır`}
              className="absolute top-1 right-1 size-6! bg-raised"
              disabled={upload.busy}
              onClick={() => remove(name)}
            />
          </li>
        ))}
        {images.length < MOST_IMAGES && (
          <li>
            <label className="flex size-24 cursor-pointer flex-col items-center justify-center gap-1 rounded-md border border-line-strong border-dashed text-muted text-sm focus-within:outline-2 focus-within:outline-focus hover:bg-sunken">
              {upload.busy ? <Spinner size="sm" /> : <ImagePlus size={20} aria-hidden />}
              Resim Ekle
              <input
                type="file"
                accept="image/*"
                multiple
                className="sr-only"
                disabled={upload.busy}
                onChange={({ target }) => {
                  // Copied before the input is cleared, because clearing it also drops its
                  // selection.
                  const files = [...(target.files ?? [])]
                  // The same file can be chosen again.
                  target.value = ''
                  if (files.length > 0) upload.run(() => add(files))
                }}
              />
            </label>
          </li>
        )}
      </ul>
    </fieldset>
  )
}

function Picture({ objectName, alt }: { objectName: string; alt: string }) {
  const address = useFilePreview(objectName)
  if (address) return <img src={address} alt={alt} className="size-full object-cover" />
  return <ImageIcon aria-label={alt} className="m-auto h-full animate-pulse text-faint" />
}
