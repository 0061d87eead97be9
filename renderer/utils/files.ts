import toast from 'react-hot-toast'
import { decodeText } from './delimitedText'
import { isRecord } from './foreignData'

export function downloadBlob(content: Blob, fileName: string): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(content)
  link.download = fileName
  link.click()
  URL.revokeObjectURL(link.href)
}

/** Undefined after a message to the user: a dropped folder, or a file on a stick that was pulled out, can't be read. */
export async function readTextFile(file: File): Promise<string | undefined> {
  try {
    return decodeText(new Uint8Array(await file.arrayBuffer()))
  } catch {
    toast.error('Dosya okunamadı.')
  }
}

function decodeName(name: string): string | undefined {
  try {
    return decodeURIComponent(name)
  } catch {
    return undefined
  }
}

/** The file name in the server's headers, or `fallback`. */
export function fileNameFromDisposition(headers: unknown, fallback: string): string {
  const header = isRecord(headers) ? (headers['content-disposition'] ?? headers['Content-Disposition']) : undefined
  const text = typeof header === 'string' ? header : ''
  const [, encoded = ''] = /filename\*=UTF-8''([^;]*)/i.exec(text) ?? []
  const [, quoted, plain] = /filename=(?:"([^"]*)"|([^;]*))/i.exec(text) ?? []
  return decodeName(encoded.trim()) || (quoted ?? plain)?.trim() || fallback
}

/** Saves a file that the server made, under the server's name for it. */
export const saveServerFile = ({ data, headers }: { data: Blob; headers: unknown }, fallbackName: string) =>
  downloadBlob(data, fileNameFromDisposition(headers, fallbackName))

const KIB = 1024
const MIB = 1024 * KIB
const GIB = 1024 * MIB

interface FileSizeFormat {
  /** One unless given. */
  kilobyteDecimals?: 0 | 1
  /** Some screens write "1.5 MB". */
  separator?: ',' | '.'
}

/** "1023 B", "1,5 KB", "20,0 MB", "1,00 GB" */
export function formatFileSize(bytes: number, { kilobyteDecimals = 1, separator = ',' }: FileSizeFormat = {}): string {
  if (!Number.isFinite(bytes) || bytes < 0) return '-'
  if (bytes < KIB) return `${bytes} B`
  const size =
    bytes < MIB
      ? `${(bytes / KIB).toFixed(kilobyteDecimals)} KB`
      : bytes < GIB
        ? `${(bytes / MIB).toFixed(1)} MB`
        : `${(bytes / GIB).toFixed(2)} GB`
  return size.replace('.', separator)
}
