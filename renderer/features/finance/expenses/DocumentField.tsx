import { FileText, Upload, X } from 'lucide-react'
import { IconButton } from '@/ui/Button'
import { FileInput } from '@/ui/FileInput'
import { Spinner } from '@/ui/Spinner'

interface DocumentFieldProps {
  /** "" if there is no document. */
  fileName: string
  isUploading: boolean
  onChoose: (file: File) => void
  onRemove: () => void
}

/** The receipt itself, as a picture or a document. */
export const DocumentField = ({ fileName, isUploading, onChoose, onRemove }: DocumentFieldProps) => (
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
          if (file && !isUploading) onChoose(file)
        }}
      >
        {isUploading ? <Spinner size="sm" /> : <Upload size={18} aria-hidden />}
        {isUploading ? 'Yükleniyor...' : 'Belge seçin veya sürükleyin'}
        <FileInput
          accept="image/*,application/pdf"
          disabled={isUploading}
          onChoose={([file]) => file && onChoose(file)}
        />
      </label>
    )}
  </div>
)
