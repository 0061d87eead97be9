/*
 * Starts as a button and, once clicked, renders `Media`, whose query loads the file. The file gets
 * an object URL, which serves either as the source of a picture or as the target of a download
 * link.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { Download, FileText, Image } from 'lucide-react'
import { useState } from 'react'
import { type WhatsAppMessage, whatsAppApi } from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { WhatsAppMessageType } from '@/services/enums/whatsapp'
import { Spinner } from '@/ui/Spinner'
import { useObjectUrl } from '@/ui/useObjectUrl'
import { isShowablePicture, mediaFileName } from './mediaFiles'

/**
 * Used both as stale time and as cache time: a file opened again within ten minutes comes from the
 * cache, and one that nothing has used for that long is dropped.
 */
const KEPT_MS = 10 * 60_000

const mediaQuery = (messageId: string) =>
  queryOptions({
    queryKey: ['whatsapp-media', messageId],
    queryFn: () => whatsAppApi.getMedia(messageId),
    meta: { shows: [] },
    staleTime: KEPT_MS,
    gcTime: KEPT_MS,
  })

const LINK = 'inline-flex min-h-8 items-center gap-1.5 font-medium text-blue-ink underline'

/** A message's picture or file. Fetched only when the user opens it. */
export function WhatsAppMediaBlock({ message }: { message: WhatsAppMessage }) {
  // Nothing sets this back to false. The query sits in a component of its own because a hook here
  // would run before the click.
  const [isAsked, setAsked] = useState(false)
  if (isAsked) return <Media message={message} />
  const isImage = message.messageType === WhatsAppMessageType.Image
  const Icon = isImage ? Image : FileText
  return (
    <button type="button" className={LINK} onClick={() => setAsked(true)}>
      <Icon size={16} aria-hidden />
      {isImage ? 'Görseli göster' : `${message.messageTypeName} — indir`}
    </button>
  )
}

function Media({ message }: { message: WhatsAppMessage }) {
  const { id, messageType, messageTypeName, body } = message
  const { data: file, error } = useQuery(mediaQuery(id))
  const address = useObjectUrl(file)
  // Checked before the missing file, since a failed first load has no file either and would
  // otherwise keep showing the spinner.
  if (error) return <p className="text-red-ink">{whatsAppErrorText(error, 'Medya görüntülenemedi')}</p>
  if (!file || !address)
    return (
      <p className="flex items-center gap-2 text-sm">
        <Spinner size="sm" /> Medya yükleniyor...
      </p>
    )
  // Both the message and the file itself must count as a picture. An image message whose file
  // can't be shown gets the download link below.
  if (messageType === WhatsAppMessageType.Image && isShowablePicture(file.type))
    return <img src={address} alt={body || 'Görsel'} className="max-h-80 max-w-full rounded-md" />
  return (
    <a href={address} download={mediaFileName(id, file.type)} className={LINK}>
      <Download size={16} aria-hidden />
      {messageTypeName} dosyasını indir
    </a>
  )
}
