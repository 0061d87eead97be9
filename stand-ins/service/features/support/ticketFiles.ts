/*
 * Keeps uploaded files from their arrival until they are sent with a ticket or message, and serves
 * their content afterwards. An upload is checked and stored unlinked. From there it is either
 * linked, once, or discarded by the side that owns it. The content stays in this table after
 * linking, and tickets hold only its description.
 */
import { SUPPORT_TICKET_ALLOWED_MIME_TYPES, SUPPORT_TICKET_MAX_FILE_BYTES } from '@/services/enums/support'
import type { Call } from '../../call'
import { conflict, Refusal } from '../../refusal'
import { table } from '../../tables'

/** Uploaded files. Each one waits here until the side that sent it uses it in a ticket or message. */
const files = table({
  /** The business that sent the file, or the platform. */
  ownerId: '',
  fileName: '',
  contentType: '',
  content: new ArrayBuffer(0),
  isLinked: false,
})

/**
 * Used for unknown ids and for files of the other side alike, so an answer doesn't tell whether a
 * foreign file exists.
 */
const missingFile = () => new Refusal(404, 'Dosya eki bulunamadı.', 'ATTACHMENT_NOT_FOUND')

function getFile(service: object, id: string) {
  const file = files(service).find(id)
  if (!file) throw missingFile()
  return file
}

interface NewFile {
  fileName: string
  contentType: string
  content: ArrayBuffer
}

export function stageFile(service: object, ownerId: string, file: NewFile) {
  const { id, fileName, contentType, content } = files(service).add({ ownerId, ...file })
  return { id, fileName, contentType, size: content.byteLength }
}

export async function receiveFile({ service, request }: Call, ownerId: string) {
  const file = (await request.formData()).get('file')
  // A form field can also hold plain text, which arrives as a string and not as a file.
  if (!file || typeof file === 'string') throw new Refusal(400, 'Yüklenecek dosya seçilmedi.', 'NO_FILE')
  if (file.size > SUPPORT_TICKET_MAX_FILE_BYTES) throw new Refusal(413, 'Dosya çok büyük.', 'FILE_TOO_LARGE')
  if (!SUPPORT_TICKET_ALLOWED_MIME_TYPES.includes(file.type))
    throw new Refusal(400, 'Bu dosya türü desteklenmiyor.', 'INVALID_FILE_TYPE')
  return stageFile(service, ownerId, {
    fileName: file.name,
    contentType: file.type,
    content: await file.arrayBuffer(),
  })
}

/** Links all these files, or none when one of them is refused. */
export function linkFiles(service: object, ownerId: string, ids: readonly string[]) {
  // Every check runs over all files before the first one is marked. With two good ids and one
  // unknown id, the call throws here and the two stay free.
  const chosen = ids.map(id => getFile(service, id))
  if (chosen.some(file => file.ownerId !== ownerId)) throw missingFile()
  if (chosen.some(file => file.isLinked))
    throw conflict('Bu ek zaten başka bir destek talebine bağlı.', 'ATTACHMENT_ALREADY_LINKED')
  for (const file of chosen) file.isLinked = true
  return chosen.map(({ id, fileName, contentType, content }) => ({
    id,
    fileName,
    contentType,
    fileSize: content.byteLength,
  }))
}

export function discardFile(service: object, ownerId: string, id: string) {
  const file = getFile(service, id)
  if (file.ownerId !== ownerId) throw missingFile()
  // A linked file is part of a ticket that refers to it by id, and its content is read from here.
  if (file.isLinked) throw conflict('Bu ek gönderilmiş bir talebe bağlı; artık silinemez.', 'ATTACHMENT_ALREADY_SENT')
  files(service).remove(id)
}

/**
 * Doesn't check who asks. The caller must first find the id among the files that the side may see.
 */
export function sendFile(service: object, id: string, isDownload: boolean) {
  const { fileName, contentType, content } = getFile(service, id)
  // Percent-encoding lets names with letters outside Latin-1 pass through a header: "ş" becomes
  // %C5%9F.
  const name = `filename*=UTF-8''${encodeURIComponent(fileName)}`
  return new Response(content, {
    headers: {
      'Content-Type': contentType,
      'Content-Disposition': `${isDownload ? 'attachment' : 'inline'}; ${name}`,
      'X-Content-Type-Options': 'nosniff',
    },
  })
}
