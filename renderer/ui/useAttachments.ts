import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { filesApi } from '@/services/api/files'
import { readApiError } from '@/utils/apiErrors'
import { errorSummary } from '@/utils/errorSummary'
import { shrinkImageForUpload } from '@/utils/images'
import { showUploadFailure } from './showFailure'
import { useUnsavedChanges } from './unsavedChanges'

export const MAX_ATTACHMENTS = 3

interface AttachmentOptions {
  /** The server's folder for the files of this kind of record. */
  folder: string
  /** After a failure, the remaining files aren't uploaded. */
  stopsAtFailure?: boolean
  /** Shows the server's own text for a failure, if it sent one. */
  showsServerText?: boolean
  /** Deletes no files. Needed after a failed save, because they may belong to the record by now. */
  keepsFiles?: boolean
}

interface Attachment {
  objectName: string
  address?: string
}

/** The files that a form attaches to its record. They are uploaded as soon as they are chosen. */
export function useAttachments({
  folder,
  stopsAtFailure = false,
  showsServerText = false,
  keepsFiles = false,
}: AttachmentOptions) {
  const [attachments, setAttachments] = useState<readonly Attachment[]>([])
  useUnsavedChanges(attachments.length > 0)

  const store = async (file: File, signal: AbortSignal) => {
    const smaller = await shrinkImageForUpload(file, { maxSide: 1024, quality: 0.7, maxBytes: 300 * 1024 })
    const { objectName, previewUrl } = await filesApi.upload(smaller, folder, signal)
    if (!objectName) throw new Error('The server stored the file under no name')
    setAttachments(before => [...before, { objectName, address: previewUrl }])
  }

  const report = (error: unknown) => {
    const reason = (showsServerText && readApiError(error).text) || 'Dosya yüklenirken hata oluştu'
    showUploadFailure(error, 'Dosya boyutu çok büyük (maks 10MB)', reason)
  }

  const storeAll = async (files: readonly File[], signal: AbortSignal) => {
    for (const file of files) {
      try {
        await store(file, signal)
        if (!stopsAtFailure) toast.success('Dosya yüklendi')
      } catch (error) {
        signal.throwIfAborted()
        report(error)
        if (stopsAtFailure) return
      }
    }
    if (stopsAtFailure) toast.success('Dosya yüklendi')
  }

  /** Uploads the files one after the other, and leaves out those beyond the limit. */
  const add = async (files: readonly File[], signal: AbortSignal) => {
    const free = MAX_ATTACHMENTS - attachments.length
    if (free <= 0) {
      toast.error(`En fazla ${MAX_ATTACHMENTS} dosya eklenebilir`)
      return
    }
    await storeAll(files.slice(0, free), signal)
  }

  const remove = async (objectName: string) => {
    // Before the request: the form may be saved while the server still deletes the file.
    setAttachments(before => before.filter(attachment => attachment.objectName !== objectName))
    if (keepsFiles) return
    await filesApi.delete(objectName).catch(error => console.warn('Dosya sunucudan silinemedi:', errorSummary(error)))
  }

  return {
    attachments,
    /** For the record's request. Undefined without files, as the request leaves out an empty list. */
    objectNames: attachments.length > 0 ? attachments.map(({ objectName }) => objectName) : undefined,
    add,
    remove,
  }
}
