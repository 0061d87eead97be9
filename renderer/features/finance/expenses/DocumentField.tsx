import { FileText, Upload, X } from 'lucide-react'
import { IconButton } from '@/ui/Button'
import { FileInput } from '@/ui/FileInput'
import { Spinner } from '@/ui/Spinner'
import { useUpload } from '@/ui/useUpload'
import { showApiErrorToast } from '@/utils/apiErrors'

interface DocumentFieldProps {
  /** "" if there is no document. */
  fileName: string
  onChoose: (file: File, signal: AbortSignal) => Promise<unknown>
  onRemove: () => void
}

/** The receipt itself, as a picture or a document. */
export function DocumentField({ fileName, onChoose, onRemove }: DocumentFieldProps) {
  const upload = useUpload()
  const choose = (file: File) =>
    upload.run(
      signal => onChoose(file, signal),
      error => showApiErrorToast(error, 'Belge yüklenemedi'),
    )
  return (
    <div>
      <p className="mb-1 font-medium text-sm">Belge (Resim/PDF)</p>
      {fileName ? (
        <p className="flex items-center gap-2 rounded-md border border-line px-3 py-2">
          <FileText size={18} aria-hidden className="shrink-0 text-faint" />
          <span title={fileName} className="mr-auto truncate">
            {fileName}
          </span>
          <IconButton icon={X} label="Belgeyi kaldır" onClick={onRemove} />
        </p>
      ) : (
        <label
          className="flex cursor-pointer items-center justify-center gap-2 rounded-md border-2 border-line border-dashed px-3 py-5 text-muted hover:bg-sunken has-focus-visible:outline-2 has-focus-visible:outline-focus"
          onDragOver={event => event.preventDefault()}
          onDrop={event => {
            event.preventDefault()
            const [file] = event.dataTransfer.files
            if (file) choose(file)
          }}
        >
          {upload.busy ? <Spinner size="sm" /> : <Upload size={18} aria-hidden />}
          {upload.busy ? 'Yükleniyor...' : 'Belge seçin veya sürükleyin'}
          <FileInput
            accept="image/*,application/pdf"
            disabled={upload.busy}
            onChoose={([file]) => file && choose(file)}
          />
        </label>
      )}
    </div>
  )
}
