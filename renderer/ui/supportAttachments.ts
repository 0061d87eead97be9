/*
 * Turns a support attachment's MIME type, size and position into what the user sees: the file
 * picker's filter, a thumbnail or preview, an icon, or a Turkish text that refuses the file. The
 * functions keep no state and don't call each other.
 */
import { FileArchive, FileImage, FileSpreadsheet, FileText, type LucideIcon } from 'lucide-react'
import {
  SUPPORT_TICKET_ALLOWED_MIME_TYPES,
  SUPPORT_TICKET_MAX_ATTACHMENTS,
  SUPPORT_TICKET_MAX_FILE_BYTES,
} from '@/services/enums/support'
import { formatFileSize } from '@/utils/files'

export const SUPPORT_TICKET_FILE_ACCEPT = [
  '.jpg,.jpeg,.png,.gif,.webp,.pdf,.doc,.docx,.xls,.xlsx,.txt,.csv,.zip',
  ...SUPPORT_TICKET_ALLOWED_MIME_TYPES,
].join(',')

/**
 * Narrower than the `image/` test for the icon: "image/svg+xml" gets the picture icon but no
 * thumbnail.
 */
export const hasImageThumbnail = (contentType: string) => /^image\/(jpeg|png|gif|webp)$/.test(contentType)
export const isDocumentPreviewable = (contentType: string) => ['application/pdf', 'text/plain'].includes(contentType)

export function supportAttachmentTypeIcon(contentType: string): LucideIcon {
  if (contentType.startsWith('image/')) return FileImage
  if (/zip/.test(contentType)) return FileArchive
  // "application/vnd.ms-excel" matches by "excel"; PDF, Word, plain text and unknown types fall
  // through to the text icon.
  return /spreadsheet|excel|csv/.test(contentType) ? FileSpreadsheet : FileText
}

/** The reason why a file is refused, or undefined. `position` is its place among the ticket's attachments, from 1. */
export function validateSupportAttachment(
  { name, size, type }: Pick<File, 'name' | 'size' | 'type'>,
  position: number,
): string | undefined {
  // `position` counts from 1, so the file that exactly fills the ticket still passes.
  if (position > SUPPORT_TICKET_MAX_ATTACHMENTS) {
    return `Bir talebe en fazla ${SUPPORT_TICKET_MAX_ATTACHMENTS} dosya eklenebilir.`
  }
  if (size > SUPPORT_TICKET_MAX_FILE_BYTES) {
    return `"${name}" çok büyük. Tek dosya en fazla 20 MB olabilir (seçilen: ${formatFileSize(size)}).`
  }
  if (size === 0) return `"${name}" boş görünüyor; dosyayı kontrol edip tekrar deneyin.`
  // Goes by the type that the browser reports, not by the extension in the name.
  if (!SUPPORT_TICKET_ALLOWED_MIME_TYPES.includes(type)) {
    return `"${name}" desteklenmeyen bir dosya türü. Görsel (JPG/PNG/GIF/WEBP), PDF, Word, Excel, TXT, CSV veya ZIP yükleyebilirsiniz.`
  }
}
