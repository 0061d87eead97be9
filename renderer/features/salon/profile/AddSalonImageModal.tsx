/*
 * Dialog that adds a picture to a salon's gallery in two steps: the file is compressed and
 * uploaded, then its public address is registered with the salon. The chosen file stays in state
 * for the preview, and the result of the upload stays in a ref so that a failed second step can be
 * repeated alone. Errors of the upload are turned into errors with a text for the user before they
 * reach useWrite.
 */
import { ImagePlus } from 'lucide-react'
import { useRef, useState } from 'react'
import toast from 'react-hot-toast'
import { filesApi } from '@/services/api/files'
import { salonsApi } from '@/services/api/salons'
import { buildPublicFileUrl } from '@/services/connection'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FileInput } from '@/ui/FileInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useObjectUrl } from '@/ui/useObjectUrl'
import { useWrite } from '@/ui/useWrite'
import { readApiError } from '@/utils/apiErrors'
import { shrinkImageForUpload } from '@/utils/images'

interface AddSalonImageModalProps {
  salonId: string
  currentImageCount: number
  onClose: () => void
}

/** `useWrite` shows a `serverMessage` as it is, in place of its own text for a failed save. */
const failure = (serverMessage: string) => Object.assign(new Error(serverMessage), { serverMessage })

/**
 * A 413 means the server refused the size, so it gets a text of its own whatever the answer says.
 * Otherwise the text read from the error is used, with the default only when there is none.
 */
function uploadFailure(error: unknown) {
  const { status, text = 'Gorsel yuklenirken hata olustu' } = readApiError(error)
  return failure(status === 413 ? 'Dosya boyutu cok buyuk. Gorseller icin maks: 10MB' : text)
}

async function upload(file: File): Promise<string> {
  // Small pictures are compressed too: customers load every picture of the gallery.
  const picture = await shrinkImageForUpload(file, { keepUpToBytes: 0 })
  // The catch covers the upload request alone. The missing address below is thrown outside it and
  // keeps its own message.
  const data = await filesApi.upload(picture, 'profile').catch(error => {
    throw uploadFailure(error)
  })
  if (!data.objectName) throw failure('Yuklenen gorsel adresi alinamadi')
  return buildPublicFileUrl(data.objectName)
}

export function AddSalonImageModal({ salonId, currentImageCount, onClose }: AddSalonImageModalProps) {
  const chooser = useRef<HTMLInputElement>(null)
  const [file, setFile] = useState<File>()
  // The first picture of an empty gallery starts out ticked as the main one; the user can still
  // untick it.
  const [isPrimary, setPrimary] = useState(currentImageCount === 0)
  const preview = useObjectUrl(file)
  useUnsavedChanges(file)
  // Kept from the first render, so a retry sends the same position even if the gallery changes
  // meanwhile. Positions count from 0: with three pictures at 0, 1 and 2, the new one gets 3.
  const [displayOrder] = useState(currentImageCount)
  // Compared by File identity, so choosing another picture leads to a new upload. The ref is set
  // only after an upload succeeds; after a failed one the next attempt uploads again.
  const uploaded = useRef<{ chosen: File; imageUrl: string }>(undefined)
  const add = useWrite({
    // chosen is split off because the file itself must not go into the request; image then holds
    // just isPrimary.
    async send({ chosen, ...image }: { chosen: File; isPrimary: boolean }, { idempotencyKey }) {
      // A retry reuses the uploaded file: another upload would give the same picture another address.
      if (uploaded.current?.chosen !== chosen) uploaded.current = { chosen, imageUrl: await upload(chosen) }
      const { imageUrl } = uploaded.current
      return salonsApi.addImage(salonId, { ...image, imageUrl, displayOrder }, idempotencyKey)
    },
    changes: ['settings'],
    done: 'Gorsel eklendi',
    failed: 'Gorsel eklenirken hata olustu',
    onClose,
  })
  // An empty selection, a file without a type and a file that isn't an image all end in the
  // message, and a picture chosen earlier stays in place.
  const choose = ([chosen]: File[]) => {
    if (chosen?.type.startsWith('image/')) setFile(chosen)
    else toast.error('Lutfen bir gorsel dosyasi secin')
  }
  return (
    <RecordDialog
      title="Gorsel Ekle"
      submitLabel="Ekle"
      savingLabel="Yukleniyor..."
      cancelLabel="Iptal"
      canSubmit={file !== undefined}
      save={add}
      onSubmit={() => file && add.run({ chosen: file, isPrimary })}
      onClose={onClose}
    >
      <FileInput ref={chooser} hidden accept="image/*" aria-label="Gorsel" onChoose={choose} />
      <fieldset disabled={add.isPending} className="space-y-4">
        {file ? (
          <>
            <img src={preview} alt="Onizleme" className="h-56 w-full rounded-md bg-sunken object-contain" />
            <Button look="secondary" size="sm" onClick={() => chooser.current?.click()}>
              Baska gorsel sec
            </Button>
          </>
        ) : (
          <button
            type="button"
            className="flex h-56 w-full flex-col items-center justify-center gap-2 rounded-md border border-line-strong border-dashed text-muted hover:bg-sunken"
            onClick={() => chooser.current?.click()}
          >
            <ImagePlus size={32} aria-hidden />
            Gorsel secmek icin tiklayin
          </button>
        )}
        <Checkbox checked={isPrimary} onChange={event => setPrimary(event.target.checked)}>
          Ana gorsel olarak ayarla
        </Checkbox>
      </fieldset>
    </RecordDialog>
  )
}
