import toast from 'react-hot-toast'
import { filesApi } from '@/services/api/files'
import { showUploadFailure } from '@/ui/showFailure'
import type { ShrinkOptions } from '@/utils/imageScaling'
import { shrinkImageForUpload } from '@/utils/images'
import type { CardMedium } from './reportCard'

export const MAX_MEDIA = 5
const MAX_VIDEO_BYTES = 50 * 1024 * 1024

export const isVideoMediaKey = (keyOrAddress: string) => /\.(mp4|mov|webm|avi|mkv)/i.test(keyOrAddress)

const isPicture = (file: File) => file.type.startsWith('image/')

/** Returns the files that can still be added, and messages about the others. */
export function chooseMedia(files: readonly File[], mediaCount: number) {
  const limit = `En fazla ${MAX_MEDIA} gorsel/video eklenebilir`
  const room = MAX_MEDIA - mediaCount
  if (room <= 0) return { fitting: [], notices: [limit] }
  const first = files.slice(0, room)
  const tooLong = first.filter(file => !isPicture(file) && file.size > MAX_VIDEO_BYTES)
  return {
    fitting: first.filter(file => !tooLong.includes(file)),
    notices: [
      ...(files.length > room ? [`${limit}. ${room} dosya yuklenecek.`] : []),
      ...tooLong.map(({ name }) => `"${name}" dosyası çok büyük. Video için maksimum boyut: 50MB`),
    ],
  }
}

export const showMediaFailure = (error: unknown) =>
  showUploadFailure(
    error,
    'Dosya boyutu çok büyük. Görseller için maks: 10MB, videolar için maks: 50MB',
    'Dosya yuklenirken hata olustu',
  )

interface MediaUpload {
  files: readonly File[]
  mediaCount: number
  /** How photos are made smaller. */
  shrink: ShrinkOptions
  signal: AbortSignal
  onStored: (medium: CardMedium) => void
}

/** Uploads the files one after another. Files that were stored before a failure stay. */
export async function uploadReportCardMedia({ files, mediaCount, shrink, signal, onStored }: MediaUpload) {
  const { fitting, notices } = chooseMedia(files, mediaCount)
  for (const notice of notices) toast.error(notice)
  let storedCount = 0
  for (const file of fitting) {
    const data = await filesApi.upload(await shrinkImageForUpload(file, shrink), 'report-cards', signal)
    if (!data.objectName) continue
    onStored({ key: data.objectName, address: data.previewUrl || data.url || data.objectName })
    storedCount++
  }
  if (storedCount > 0) toast.success('Dosyalar yuklendi')
}
