import { formatFileSize } from '@/utils/files'
import { shrinkImageForUpload } from '@/utils/images'

const MIB = 1024 * 1024

const MOST_SCAN_FILES = 15
const MOST_PDF_PAGES = 30
const MOST_BYTES_IN_ALL = 50 * MIB
const MOST_BYTES = { image: 15 * MIB, pdf: 10 * MIB }

/** File types that the file picker offers. */
export const SCAN_FILE_TYPES = 'image/jpeg,image/png,image/webp,application/pdf,.jpg,.jpeg,.png,.webp,.pdf'

export const SCAN_TIPS = [
  `Her sayfayı düz, net ve tamamen görünecek şekilde çekin (en fazla ${MOST_SCAN_FILES} dosya; PDF'ler toplamda yaklaşık ${MOST_PDF_PAGES} sayfayı geçmemeli).`,
  'Fiyatı okunamayan ya da belirsiz ürünler pasif eklenir; işlem sonunda kontrol listesinde görürsünüz.',
  'Menünüzde zaten bulunan ürünler atlanır, eksik kategoriler oluşturulur.',
]

export const HEIC_NOT_SUPPORTED_MESSAGE =
  'HEIC desteklenmiyor — fotoğrafı JPEG olarak paylaşın (iPhone: Ayarlar › Kamera › Biçimler › En Uyumlu).'

type FileKind = 'heic' | 'pdf' | 'image' | 'unsupported'

/** Reads the MIME type or the file name's ending: some computers know only one of them. */
export function scanFileKind({ name, type }: Pick<File, 'name' | 'type'>): FileKind {
  const ending = name.slice(name.lastIndexOf('.') + 1)
  const isOneOf = (kinds: RegExp) => kinds.test(type.split('/')[1] ?? '') || kinds.test(ending)
  if (isOneOf(/^hei[cf]$/i)) return 'heic'
  if (isOneOf(/^pdf$/i)) return 'pdf'
  return isOneOf(/^(jpe?g|png|webp)$/i) ? 'image' : 'unsupported'
}

/** One page of the menu, or several in a PDF. */
export interface ScanFile {
  file: File
  thumbnail?: File
}

/** Makes a photo small enough to send, and a thumbnail of it to show. */
export async function prepareScanFile(file: File): Promise<ScanFile> {
  if (scanFileKind(file) !== 'image') return { file }
  const photo = await shrinkImageForUpload(file, { maxSide: 2000, keepUpToBytes: 0 })
  const thumbnail = await shrinkImageForUpload(photo, { maxSide: 240, keepUpToBytes: 0, quality: 0.7 })
  // `shrinkImageForUpload` returns the photo itself if the browser can't read it: there is no thumbnail then.
  return { file: photo.size < file.size ? photo : file, thumbnail: thumbnail === photo ? undefined : thumbnail }
}

const COUNT_WARNING = `En fazla ${MOST_SCAN_FILES} dosya seçebilirsiniz.`
const formatWholeMegabytes = (bytes: number) => `${Math.round(bytes / MIB)} MB`

/** The readable ones among the chosen files, up to the allowed number, and warnings about the others. */
export function acceptScanFiles(files: readonly File[], alreadyChosen: number) {
  const accepted: File[] = []
  const warnings: string[] = []
  for (const file of files) {
    const kind = scanFileKind(file)
    if (kind === 'heic') warnings.push(`"${file.name}": ${HEIC_NOT_SUPPORTED_MESSAGE}`)
    else if (kind === 'unsupported')
      warnings.push(`"${file.name}" desteklenmiyor. JPEG, PNG, WEBP fotoğraf ya da PDF seçin.`)
    else accepted.push(file)
  }
  const room = Math.max(0, MOST_SCAN_FILES - alreadyChosen)
  if (accepted.length > room) warnings.push(COUNT_WARNING)
  return { accepted: accepted.slice(0, room), warnings }
}

const sizeOf = (files: readonly ScanFile[]) => files.reduce((bytes, { file }) => bytes + file.size, 0)
export const sizeText = (files: readonly ScanFile[]) =>
  formatFileSize(sizeOf(files), { kilobyteDecimals: 0, separator: '.' })

/** Adds prepared files to the chosen ones, until one of them exceeds the number or the size of all files together. */
export function addScanFiles(chosen: readonly ScanFile[], prepared: readonly ScanFile[]) {
  const files = [...chosen]
  const warnings: string[] = []
  for (const added of prepared) {
    const { name, size } = added.file
    if (files.some(({ file }) => file.name === name && file.size === size)) continue
    const most = MOST_BYTES[scanFileKind(added.file) === 'pdf' ? 'pdf' : 'image']
    if (size > most) {
      warnings.push(`"${name}" çok büyük (en fazla ${formatWholeMegabytes(most)}).`)
      continue
    }
    if (files.length === MOST_SCAN_FILES) return { files, warnings: [...warnings, COUNT_WARNING] }
    if (sizeOf(files) + size > MOST_BYTES_IN_ALL) {
      warnings.push(`Dosyaların toplam boyutu en fazla ${formatWholeMegabytes(MOST_BYTES_IN_ALL)} olabilir.`)
      return { files, warnings }
    }
    files.push(added)
  }
  return { files, warnings }
}
