import { bazaarsApi, type SceneQuality } from '@/services/api/bazaars'
import { readApiError } from '@/utils/apiErrors'
import { formatFileSize } from '@/utils/files'

const MIB = 1024 * 1024
const LEAST_BYTES = 1024
const MOST_BYTES = 1024 * MIB

export const sizeText = (bytes: number) => formatFileSize(bytes, { separator: '.' })

export const WRONG_TYPE_TEXT = 'Sadece .splat veya .ply dosyaları yüklenebilir.'
export const isSceneFile = ({ name }: Pick<File, 'name'>) => /\.(splat|ply)$/i.test(name)

/** The reason why a file can't be uploaded as a scene. Undefined if it can. */
export function sceneFileFault({ name, size }: Pick<File, 'name' | 'size'>): string | undefined {
  if (!isSceneFile({ name })) return WRONG_TYPE_TEXT
  if (size < LEAST_BYTES) return 'Dosya çok küçük (en az 1 KB).'
  if (size > MOST_BYTES) return `Dosya boyutu en fazla ${sizeText(MOST_BYTES)} olabilir.`
}

export const sceneContentType = ({ name, type }: Pick<File, 'name' | 'type'>) =>
  type || (/\.ply$/i.test(name) ? 'model/ply' : 'application/octet-stream')

/** A failure whose message is for the user. Messages of the storage are in English and must not be shown. */
class SceneRefusal extends Error {}

export const sceneFailureText = (error: unknown, fallback: string) =>
  error instanceof SceneRefusal ? error.message : (readApiError(error).text ?? fallback)

export const tooLargeForServer = (most: number) => `Sunucunun izin verdiği maksimum dosya boyutu ${sizeText(most)}.`
export const tooLargeForNewBazaar = (most: number) =>
  `Sunucu en fazla ${(most / MOST_BYTES).toFixed(2)} GB izin veriyor.`

interface UploadOptions {
  quality: SceneQuality
  onProgress: (sentBytes: number) => void
  /** The error text for a file above the server's limit. */
  tooLarge: (mostBytes: number) => string
  signal?: AbortSignal
}

/**
 * Uploads a scene in slices straight to the storage, so that it never fills the memory, and has it converted. Returns its
 * public address.
 */
export async function uploadBazaarScene(
  bazaarId: string,
  file: File,
  { quality, onProgress, tooLarge, signal }: UploadOptions,
) {
  const contentType = sceneContentType(file)
  const grant = await bazaarsApi.adminCreateSplatUploadSas(bazaarId, {
    fileName: file.name,
    contentType,
    contentLength: file.size,
  })
  if (file.size > grant.maxSplatBytes) throw new SceneRefusal(tooLarge(grant.maxSplatBytes))
  // Loaded on demand: half a megabyte that only this upload needs.
  const { BlockBlobClient } = await import('@azure/storage-blob')
  await new BlockBlobClient(grant.uploadUrl).uploadData(file, {
    blobHTTPHeaders: { blobContentType: contentType },
    blockSize: 8 * MIB,
    maxSingleShotSize: 8 * MIB,
    concurrency: 4,
    abortSignal: signal,
    onProgress: ({ loadedBytes }) => onProgress(loadedBytes),
  })
  const { blobPath, finalPublicUrl } = grant
  await bazaarsApi.adminFinalizeSplatUpload(bazaarId, { blobPath, finalPublicUrl, quality })
  return finalPublicUrl
}

export const percentOfFile = (sentBytes: number, { size }: Pick<File, 'size'>) =>
  Math.min(100, Math.round((sentBytes / Math.max(1, size)) * 100))
