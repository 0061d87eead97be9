import { FileArchive, FileImage, FileSpreadsheet, FileText, type LucideIcon } from 'lucide-react'
import { formatFileSize } from '@/utils/files'

export const SUPPORT_TICKET_MAX_ATTACHMENTS = 5
const MAX_FILE_MIB = 20
const SUPPORT_TICKET_MAX_FILE_BYTES = MAX_FILE_MIB * 1024 * 1024

const SUPPORT_TICKET_ALLOWED_MIME_TYPES = [
  'image/jpeg',
  'image/png',
  'image/gif',
  'image/webp',
  'application/pdf',
  'application/msword',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  'application/vnd.ms-excel',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  'text/plain',
  'text/csv',
  'application/zip',
  'application/x-zip-compressed',
]

export const SUPPORT_TICKET_FILE_ACCEPT = [
  '.jpg,.jpeg,.png,.gif,.webp,.pdf,.doc,.docx,.xls,.xlsx,.txt,.csv,.zip',
  ...SUPPORT_TICKET_ALLOWED_MIME_TYPES,
].join(',')

export const hasImageThumbnail = (contentType: string) => /^image\/(jpeg|png|gif|webp)$/.test(contentType)
export const isDocumentPreviewable = (contentType: string) => ['application/pdf', 'text/plain'].includes(contentType)

export function supportAttachmentTypeIcon(contentType: string): LucideIcon {
  if (contentType.startsWith('image/')) return FileImage
  if (/zip/.test(contentType)) return FileArchive
  return /spreadsheet|excel|csv/.test(contentType) ? FileSpreadsheet : FileText
}

/** Why a file can't be the ticket's attachment at that place (from 1), or nothing. */
export function validateSupportAttachment(
  { name, size, type }: Pick<File, 'name' | 'size' | 'type'>,
  position: number,
): string | undefined {
  if (position > SUPPORT_TICKET_MAX_ATTACHMENTS) {
    return `Bir talebe en fazla ${SUPPORT_TICKET_MAX_ATTACHMENTS} dosya eklenebilir.`
  }
  if (size > SUPPORT_TICKET_MAX_FILE_BYTES) {
    return `"${name}" çok büyük. Tek dosya en fazla ${MAX_FILE_MIB} MB olabilir (seçilen: ${formatFileSize(size)}).`
  }
  if (size === 0) return `"${name}" boş görünüyor; dosyayı kontrol edip tekrar deneyin.`
  if (!SUPPORT_TICKET_ALLOWED_MIME_TYPES.includes(type)) {
    return `"${name}" desteklenmeyen bir dosya türü. Görsel (JPG/PNG/GIF/WEBP), PDF, Word, Excel, TXT, CSV veya ZIP yükleyebilirsiniz.`
  }
}
