import { encodeFilePath } from '../connection'
import { get, quiet, remove, unwrapped, upload } from '../http/calls'

interface StoredFile {
  /** The path under which the server keeps the file. */
  objectName: string
  /** An address that shows the file for a limited time. */
  previewUrl?: string
  url?: string
}

type PreviewAddress = string | Partial<Pick<StoredFile, 'previewUrl' | 'url'>>

const folderQuery = (folder: string) => `?folder=${encodeURIComponent(folder)}`

export const filesApi = {
  upload: (file: Blob, folder = 'general', signal?: AbortSignal) =>
    upload<StoredFile>(`/files/upload${folderQuery(folder)}`, 'file', file, { signal }),
  uploadMultiple: (files: readonly Blob[], folder = 'general') =>
    upload<StoredFile[]>(`/files/upload-multiple${folderQuery(folder)}`, 'files', files),
  /** A failure needs no toast: the picture stays a placeholder. */
  getPreviewUrl: (objectName: string, expiryMinutes = 60) =>
    unwrapped(get<PreviewAddress>(`/files/url/${encodeFilePath(objectName)}`, { expiryMinutes }, quiet)),
  /** Quiet, because a file that stays on the server does no harm: callers continue after a failure. */
  delete: (objectName: string) => remove(`/files/${encodeFilePath(objectName)}`, quiet),
}
