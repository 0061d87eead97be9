import { ImageIcon, ImageUp, Trash2, TriangleAlert } from 'lucide-react'
import { type ReactNode, useRef, useState } from 'react'
import { toast } from 'react-hot-toast'
import { Notice } from '@/ui/Notice'
import { formatFileSize } from '@/utils/files'
import { Button } from './Button'
import { ConfirmDialog } from './ConfirmDialog'
import { FileInput } from './FileInput'
import { ProgressBar } from './ProgressBar'
import { Spinner } from './Spinner'
import { showFailure } from './showFailure'
import { useUpload } from './useUpload'

const IMAGE_UPLOAD_MAX_BYTES = 10 * 1024 * 1024
const IMAGE_UPLOAD_ACCEPT = 'image/jpeg,image/png,image/webp'
const IMAGE_UPLOAD_MIME_TYPES = ['image/jpeg', 'image/jpg', 'image/png', 'image/webp']

const sizeText = (bytes: number) => formatFileSize(bytes, { separator: '.' })

/** The reason why a file is refused; undefined if it is accepted. */
export function imageFault({ type, size }: Pick<File, 'type' | 'size'>, maxBytes: number): string | undefined {
  if (!IMAGE_UPLOAD_MIME_TYPES.includes(type.toLowerCase())) return 'Sadece JPEG / PNG / WebP görselleri yüklenebilir.'
  if (size > maxBytes) return `Görsel ${sizeText(maxBytes)} sınırını aşıyor.`
  if (size === 0) return 'Boş dosya yüklenemez.'
}

interface ImageUploadManagerProps {
  /** The stored image's name or address. Only its presence counts: `previewUrl` shows the image. */
  currentObjectName?: string | null
  previewUrl?: string | null
  /** Stores the file and refreshes the caller's data. `onProgress` takes percent. */
  uploadFn: (file: File, onProgress: (percent: number) => void, signal: AbortSignal) => Promise<unknown>
  deleteFn?: () => Promise<unknown>
  maxBytes?: number
  accept?: string
  label?: string
  /** Shown under the label. */
  helperText?: string
  disabled?: boolean
  uploadSuccessMessage?: string
  deleteSuccessMessage?: string
  deleteConfirmMessage?: string
}

/** Uploads, replaces and removes the only image of a stored record. */
export function ImageUploadManager({
  currentObjectName,
  previewUrl,
  uploadFn,
  deleteFn,
  maxBytes = IMAGE_UPLOAD_MAX_BYTES,
  accept = IMAGE_UPLOAD_ACCEPT,
  label,
  helperText,
  disabled = false,
  uploadSuccessMessage = 'Görsel yüklendi.',
  deleteSuccessMessage = 'Görsel silindi.',
  deleteConfirmMessage = 'Bu görseli silmek istediğinize emin misiniz?',
}: ImageUploadManagerProps) {
  const chooser = useRef<HTMLInputElement>(null)
  const upload = useUpload()
  const [progress, setProgress] = useState(0)
  const [isAsking, setAsking] = useState(false)
  const [isDeleting, setDeleting] = useState(false)
  const [error, setError] = useState('')

  const hasImage = Boolean(currentObjectName)
  const isBusy = disabled || upload.busy || isDeleting

  const choose = (file: File) => {
    const fault = imageFault(file, maxBytes)
    if (fault) {
      toast.error(fault)
      return
    }
    setProgress(0)
    const tell = (percent: number) => setProgress(Math.min(100, Math.max(0, Math.round(percent))))
    const send = async (signal: AbortSignal) => {
      await uploadFn(file, tell, signal)
      setError('')
      toast.success(uploadSuccessMessage)
    }
    upload.run(send, failure => setError(showFailure(failure, 'Yükleme başarısız.')))
  }

  const cancel = () => {
    upload.abort()
    setError('Yükleme iptal edildi.')
  }

  const remove = async () => {
    setDeleting(true)
    setError('')
    try {
      await deleteFn?.()
      toast.success(deleteSuccessMessage)
    } catch (failure) {
      setError(showFailure(failure, 'Görsel silinemedi.'))
    }
    setDeleting(false)
    setAsking(false)
  }

  return (
    <div>
      {label && <p className="text-sm font-medium">{label}</p>}
      {label && helperText && <p className="text-xs text-faint">{helperText}</p>}
      <div className="mt-2 flex items-start gap-4">
        <PreviewBox address={hasImage ? previewUrl : undefined} />
        <div className="min-w-0 flex-1 space-y-3">
          <Status progress={upload.busy ? progress : undefined} error={error} onCancel={cancel}>
            {hasImage
              ? 'Mevcut görseli değiştirebilir veya kaldırabilirsiniz.'
              : `JPEG / PNG / WebP, en fazla ${sizeText(maxBytes)}.`}
          </Status>
          <div className="flex flex-wrap gap-2">
            <Button
              look="secondary"
              size="sm"
              icon={ImageUp}
              disabled={isBusy}
              onClick={() => chooser.current?.click()}
            >
              {hasImage ? 'Görseli Değiştir' : 'Görsel Yükle'}
            </Button>
            {hasImage && deleteFn && (
              <Button look="quiet" size="sm" icon={Trash2} disabled={isBusy} onClick={() => setAsking(true)}>
                Görseli Sil
              </Button>
            )}
          </div>
        </div>
      </div>
      <FileInput
        ref={chooser}
        hidden
        accept={accept}
        aria-label={label ?? 'Görsel'}
        onChoose={([file]) => file && choose(file)}
      />
      <ConfirmDialog
        isOpen={isAsking}
        onClose={() => setAsking(false)}
        onConfirm={remove}
        title="Görseli Sil"
        message={deleteConfirmMessage}
        confirmText="Sil"
        isLoading={isDeleting}
        lockWhileLoading
      />
    </div>
  )
}

function PreviewBox({ address }: { address?: string | null }) {
  const [broken, setBroken] = useState<string>()
  return (
    <div className="flex size-20 shrink-0 items-center justify-center overflow-hidden rounded-md border border-line bg-sunken text-faint">
      {!address && <ImageIcon size={28} aria-hidden />}
      {address && address !== broken && (
        <img
          src={address}
          alt="Görsel önizleme"
          className="size-full object-cover"
          onError={() => setBroken(address)}
        />
      )}
    </div>
  )
}

interface StatusProps {
  /** In percent. Undefined while nothing is uploaded. */
  progress?: number
  error: string
  onCancel: () => void
  children: ReactNode
}

function Status({ progress, error, onCancel, children }: StatusProps) {
  if (progress !== undefined) {
    return (
      <div className="space-y-1 text-sm">
        <div className="flex items-center gap-2">
          <Spinner size="sm" />
          Yükleniyor… {progress}%
          <Button look="quiet" size="sm" className="ml-auto" onClick={onCancel}>
            İptal
          </Button>
        </div>
        <ProgressBar label="Yükleme" percent={progress} />
      </div>
    )
  }
  if (error) {
    return (
      <Notice tone="red" role="alert" className="flex items-center gap-2">
        <TriangleAlert size={16} aria-hidden className="shrink-0" />
        {error}
      </Notice>
    )
  }
  return <p className="text-sm text-faint">{children}</p>
}
