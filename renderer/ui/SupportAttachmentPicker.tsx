import { Upload, X } from 'lucide-react'
import { type Dispatch, type DragEvent, type SetStateAction, useRef, useState } from 'react'
import { toast } from 'react-hot-toast'
import { supportErrorText } from '@/services/api/supportErrors'
import type { StagedSupportAttachment } from '@/services/api/supportTickets'
import { SUPPORT_TICKET_MAX_ATTACHMENTS } from '@/services/enums/support'
import { readResponseErrorCode } from '@/utils/apiErrors'
import { formatFileSize } from '@/utils/files'
import { Button, IconButton } from './Button'
import { FileInput } from './FileInput'
import { Spinner } from './Spinner'
import { SUPPORT_TICKET_FILE_ACCEPT, supportAttachmentTypeIcon, validateSupportAttachment } from './supportAttachments'
import { useObjectUrl } from './useObjectUrl'
import { useUpload } from './useUpload'

/** The server has linked or deleted the file meanwhile. It must leave the list, or the server refuses every message. */
const GONE_CODES = ['ATTACHMENT_ALREADY_SENT', 'ATTACHMENT_NOT_FOUND']

interface SupportAttachmentPickerProps {
  value: readonly StagedSupportAttachment[]
  /** The setter of the caller's state. It gets functions, because files may be removed while others are uploading. */
  onChange: Dispatch<SetStateAction<readonly StagedSupportAttachment[]>>
  upload: (file: File, signal: AbortSignal) => Promise<StagedSupportAttachment>
  remove: (id: string) => Promise<unknown>
  /** For a kept draft, whose upload outlives the picker. The caller then disables its own send button. */
  uploading?: Pick<ReturnType<typeof useUpload>, 'busy' | 'run'>
  /** The number of files that the ticket already has. */
  existingCount?: number
  /** The number of files that the server still accepts. If given, it replaces `existingCount`. */
  remainingSlots?: number | null
  disabled?: boolean
  label?: string
}

export function SupportAttachmentPicker({
  value,
  onChange,
  upload,
  remove,
  uploading: givenUploading,
  existingCount = 0,
  remainingSlots,
  disabled = false,
  label = 'Ekler',
}: SupportAttachmentPickerProps) {
  const chooser = useRef<HTMLInputElement>(null)
  const ownUploading = useUpload()
  const uploading = givenUploading ?? ownUploading
  const [isDraggedOver, setDraggedOver] = useState(false)
  const [pictures, setPictures] = useState<Partial<Record<string, File>>>({})

  const used = remainingSlots == null ? existingCount : Math.max(0, SUPPORT_TICKET_MAX_ATTACHMENTS - remainingSlots)
  const free = Math.max(0, SUPPORT_TICKET_MAX_ATTACHMENTS - used - value.length)
  const canAdd = !disabled && !uploading.busy && free > 0

  const uploadAll = async (files: readonly File[], signal: AbortSignal) => {
    const accepted: StagedSupportAttachment[] = []
    for (const file of files) {
      const fault = validateSupportAttachment(file, used + value.length + accepted.length + 1)
      if (fault) {
        toast.error(fault)
        continue
      }
      try {
        const staged = await upload(file, signal)
        accepted.push(staged)
        if (file.type.startsWith('image/')) setPictures(before => ({ ...before, [staged.id]: file }))
      } catch (error) {
        signal.throwIfAborted()
        const text = supportErrorText(error, `"${file.name}" yüklenemedi.`)
        toast.error(text, { id: `support-upload-${file.name}` })
      }
    }
    if (accepted.length > 0) onChange(before => [...before, ...accepted])
  }

  const add = (files: readonly File[]) => {
    if (canAdd && files.length > 0) uploading.run(signal => uploadAll(files, signal))
  }

  const drop = (event: DragEvent) => {
    event.preventDefault()
    setDraggedOver(false)
    add([...event.dataTransfer.files])
  }

  return (
    <div>
      <div className="mb-1 flex justify-between text-sm font-medium">
        {label}
        <span className="text-faint tabular-nums">
          {used + value.length}/{SUPPORT_TICKET_MAX_ATTACHMENTS} dosya
        </span>
      </div>
      <section
        aria-label={label}
        className={`rounded-md border border-dashed p-4 text-center ${canAdd ? '' : 'opacity-60'} ${
          isDraggedOver && canAdd ? 'border-accent bg-accent-soft' : 'border-line-strong'
        }`}
        onDragOver={event => {
          event.preventDefault()
          setDraggedOver(true)
        }}
        onDragLeave={() => setDraggedOver(false)}
        onDrop={drop}
      >
        <Button
          look="secondary"
          size="sm"
          icon={Upload}
          disabled={!canAdd}
          busy={uploading.busy && 'Yükleniyor...'}
          onClick={() => chooser.current?.click()}
        >
          Dosya Seç
        </Button>
        <p className="mt-2 text-xs text-muted">
          Dosyaları buraya sürükleyip bırakabilirsiniz. En fazla {SUPPORT_TICKET_MAX_ATTACHMENTS} dosya, tek dosya en
          fazla 20 MB. İzinli türler: JPG, PNG, GIF, WEBP, PDF, Word, Excel, TXT, CSV, ZIP.
        </p>
        {free === 0 && (
          <p className="mt-1 text-xs text-orange-ink">
            Ek sınırına ulaşıldı ({SUPPORT_TICKET_MAX_ATTACHMENTS} dosya). Yeni dosya eklemek için mevcut bir eki silin.
          </p>
        )}
      </section>
      <FileInput
        ref={chooser}
        hidden
        multiple
        accept={SUPPORT_TICKET_FILE_ACCEPT}
        aria-label="Dosya Seç"
        onChoose={add}
      />
      {value.map(attachment => (
        <StagedRow
          key={attachment.id}
          attachment={attachment}
          picture={pictures[attachment.id]}
          disabled={disabled}
          onRemove={async () => {
            await remove(attachment.id).catch(error => {
              if (!GONE_CODES.includes(readResponseErrorCode(error) ?? '')) throw error
            })
            onChange(before => before.filter(({ id }) => id !== attachment.id))
          }}
        />
      ))}
      {value.length === 0 && used > 0 && <p className="mt-2 text-xs text-faint">Bu talepte zaten {used} ek var.</p>}
    </div>
  )
}

interface StagedRowProps {
  attachment: StagedSupportAttachment
  /** The chosen file, when it is a picture. */
  picture?: File
  disabled: boolean
  onRemove: () => Promise<void>
}

function StagedRow({ attachment: { fileName, contentType, size }, picture, disabled, onRemove }: StagedRowProps) {
  const thumbnail = useObjectUrl(picture)
  const [isRemoving, setRemoving] = useState(false)
  const Icon = supportAttachmentTypeIcon(contentType)
  const removeRow = async () => {
    setRemoving(true)
    try {
      await onRemove()
    } catch (error) {
      toast.error(supportErrorText(error, 'Ek silinemedi.'), { id: 'support-attachment-delete' })
      setRemoving(false)
    }
  }
  return (
    <div className="mt-2 flex items-center gap-3 rounded-md border border-line p-2">
      {thumbnail ? (
        <img src={thumbnail} alt="" className="size-9 shrink-0 rounded-sm object-cover" />
      ) : (
        <Icon size={24} aria-hidden className="mx-1.5 shrink-0 text-faint" />
      )}
      <span className="min-w-0 flex-1 truncate" title={fileName}>
        {fileName}
      </span>
      <span className="shrink-0 text-xs text-faint">{formatFileSize(size)}</span>
      {isRemoving ? (
        <Spinner size="sm" className="mx-2" />
      ) : (
        <IconButton icon={X} label="Eki kaldır" disabled={disabled} onClick={removeRow} />
      )}
    </div>
  )
}
