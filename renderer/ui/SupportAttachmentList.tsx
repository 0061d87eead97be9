import { useQuery } from '@tanstack/react-query'
import { Download, Eye, ImageOff, Paperclip } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { supportErrorText } from '@/services/api/supportErrors'
import type { SupportTicketAttachment } from '@/services/api/supportTickets'
import { toTrDateTimeString } from '@/utils/dates'
import { formatFileSize, saveServerFile } from '@/utils/files'
import { AttachmentViewer } from './AttachmentViewer'
import { Button } from './Button'
import { Spinner } from './Spinner'
import { hasImageThumbnail, isDocumentPreviewable, supportAttachmentTypeIcon } from './supportAttachments'
import { useObjectUrl } from './useObjectUrl'
import { useSingleFlight } from './useSingleFlight'

type FetchContent = (attachmentId: string, download: boolean) => Promise<{ data: Blob; headers: unknown }>

interface SupportAttachmentListProps {
  attachments: readonly SupportTicketAttachment[]
  /** Fetches a file of the caller's ticket, for the business or for the support team. */
  fetchContent: FetchContent
  /** "" leaves the heading out. */
  title?: string
  hideWhenEmpty?: boolean
}

interface Preview {
  attachment: SupportTicketAttachment
  content: Blob
}

/** The attachments of a ticket or of one message. */
export function SupportAttachmentList({
  attachments,
  fetchContent,
  title = 'Ekler',
  hideWhenEmpty = false,
}: SupportAttachmentListProps) {
  const [preview, setPreview] = useState<Preview | null>(null)
  // Another set of attachments changes the cards' keys, so that failed thumbnails are fetched again.
  const generation = attachments.map(({ id }) => id).join()
  if (attachments.length === 0) {
    return (
      !hideWhenEmpty && (
        <p className="flex items-center gap-2 text-sm text-faint">
          <Paperclip size={16} aria-hidden />
          Bu talepte ek dosya yok.
        </p>
      )
    )
  }
  return (
    <section>
      {title && (
        <h3 className="mb-2 text-sm font-medium">
          {title} ({attachments.length})
        </h3>
      )}
      <div className="flex flex-wrap gap-3">
        {attachments.map(attachment => (
          <AttachmentCard
            key={`${generation} ${attachment.id}`}
            attachment={attachment}
            fetchContent={fetchContent}
            onPreview={content => setPreview({ attachment, content })}
          />
        ))}
      </div>
      {preview && <PreviewOverlay {...preview} onClose={() => setPreview(null)} />}
    </section>
  )
}

function PreviewOverlay({ attachment, content, onClose }: Preview & { onClose: () => void }) {
  const address = useObjectUrl(content)
  const file = { name: attachment.fileName, address, isPicture: hasImageThumbnail(attachment.contentType) }
  return <AttachmentViewer files={[file]} currentIndex={0} onIndexChange={() => {}} onClose={onClose} />
}

interface AttachmentCardProps {
  attachment: SupportTicketAttachment
  fetchContent: FetchContent
  onPreview: (content: Blob) => void
}

function AttachmentCard({ attachment, fetchContent, onPreview }: AttachmentCardProps) {
  const { id, fileName, contentType, fileSize, createdAt } = attachment
  const previewing = useSingleFlight()
  const downloading = useSingleFlight()
  const hasThumbnail = hasImageThumbnail(contentType)

  const fetchShown = async () => {
    const { data } = await fetchContent(id, false)
    // Shows the file by its uploaded type: the server's answer may claim another one.
    return new Blob([data], { type: contentType })
  }
  const thumbnail = useQuery({
    queryKey: ['support-attachment', id],
    queryFn: fetchShown,
    meta: { shows: [] },
    enabled: hasThumbnail,
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
  })

  const show = () =>
    previewing.run(async () => {
      try {
        onPreview(thumbnail.data ?? (await fetchShown()))
      } catch (error) {
        const text = supportErrorText(error, 'Dosya önizlemesi açılamadı.')
        toast.error(text, { id: 'support-attachment-preview' })
      }
    })
  const download = () =>
    downloading.run(async () => {
      try {
        saveServerFile(await fetchContent(id, true), fileName)
      } catch (error) {
        toast.error(supportErrorText(error, 'Dosya indirilemedi.'), { id: 'support-attachment-download' })
      }
    })

  return (
    <div className="flex w-80 max-w-full items-center gap-3 rounded-md border border-line bg-surface p-2">
      <Thumbnail contentType={contentType} content={thumbnail.data} isError={thumbnail.isError} onEnlarge={show} />
      <div className="min-w-0 flex-1">
        <p className="truncate font-medium" title={fileName}>
          {fileName}
        </p>
        <p className="text-xs text-faint">
          {formatFileSize(fileSize)}
          {createdAt && ` · ${toTrDateTimeString(createdAt)}`}
        </p>
        {thumbnail.isError && (
          <p className="text-xs text-red-ink">{supportErrorText(thumbnail.error, 'Görsel yüklenemedi.')}</p>
        )}
        <div className="mt-1 flex gap-1">
          {(hasThumbnail || isDocumentPreviewable(contentType)) && (
            <Button look="quiet" size="sm" icon={Eye} busy={previewing.busy && 'Önizle'} onClick={show}>
              Önizle
            </Button>
          )}
          <Button look="quiet" size="sm" icon={Download} busy={downloading.busy && 'İndir'} onClick={download}>
            İndir
          </Button>
        </div>
      </div>
    </div>
  )
}

interface ThumbnailProps {
  contentType: string
  content?: Blob
  isError: boolean
  onEnlarge: () => void
}

function Thumbnail({ contentType, content, isError, onEnlarge }: ThumbnailProps) {
  const address = useObjectUrl(content)
  const Icon = isError ? ImageOff : supportAttachmentTypeIcon(contentType)
  const box = 'flex size-16 shrink-0 items-center justify-center overflow-hidden rounded-sm bg-sunken text-faint'
  if (address) {
    return (
      <button type="button" title="Büyüt" aria-label="Büyüt" className={box} onClick={onEnlarge}>
        <img src={address} alt="" className="size-full object-cover" />
      </button>
    )
  }
  const isLoading = hasImageThumbnail(contentType) && !isError
  return <span className={box}>{isLoading ? <Spinner size="sm" /> : <Icon size={24} aria-hidden />}</span>
}
