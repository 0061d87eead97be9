/*
 * Stores uploaded files and demo files in memory and serves them under a public preview address.
 * An object name starts with the folder of its owner; records keep that name, and the address is
 * built from it when needed. Uploading, looking up an address and deleting are for office roles,
 * while the preview itself needs no sign-in, so that an address works in a plain image tag.
 */
import { randomUUID } from 'node:crypto'
import type { Call } from '../../call'
import { del, feature, get, OFFICE_ROLES, post } from '../../feature'
import type { Tenant } from '../../people'
import { invalid, notFound, Refusal } from '../../refusal'
import { table } from '../../tables'

const MIB = 1024 * 1024
/**
 * Videos may have 50 MiB and everything else 10, including files whose type is empty.
 */
const maxMibOf = ({ type }: Blob) => (type.startsWith('video/') ? 50 : 10)

/** By object name: the owner's folder, the folder that the client chose, and a name of the service's own. */
const files = table({ type: '', bytes: new ArrayBuffer(0) })

/**
 * Calls made outside a business share the folder "platform".
 */
const ownerFolder = ({ maybeTenant }: Call) => maybeTenant?.schemaName ?? 'platform'

export function addressOf({ request }: Call, objectName: string) {
  // Encodes each part on its own, so that the slashes stay separators: "a b/c.png" becomes
  // "a%20b/c.png".
  const path = objectName.split('/').map(encodeURIComponent).join('/')
  return `${new URL(request.url).origin}/api/files/public/preview/${path}`
}

/** Adds a file of the demo data. Returns its object name, which records store. */
export function addFile(service: object, id: string, type: string, content: string | Uint8Array<ArrayBuffer>) {
  const bytes = typeof content === 'string' ? new TextEncoder().encode(content) : content
  // Stores the whole buffer behind the array, so content given as bytes must fill its buffer and
  // not be a view of a part.
  files(service).add({ id, type, bytes: bytes.buffer })
  return id
}

/** Adds an SVG drawing to the folder of a business. Returns its object name. */
export const addDrawing = (service: object, { schemaName }: Tenant, path: string, svg: string) =>
  addFile(service, `${schemaName}/${path}.svg`, 'image/svg+xml', svg)

/** Stores the files of an upload form. */
export async function keepFiles(call: Call, field: string, folder: string) {
  const form = await call.request.formData()
  // Text sent under the same field name is dropped; if no file is left, the call is refused.
  const sent = form.getAll(field).filter(entry => typeof entry !== 'string')
  if (sent.length === 0) throw invalid('Dosya seçilmedi.')
  // All sizes are checked before anything is stored, so one file that is too large keeps the whole
  // upload out.
  const tooLarge = sent.find(file => file.size > maxMibOf(file) * MIB)
  if (tooLarge) throw new Refusal(413, `Dosya çok büyük; en fazla ${maxMibOf(tooLarge)} MB yükleyebilirsiniz.`)
  return Promise.all(
    sent.map(async file => {
      // Keeps just the last ending: "a.tar.gz" gives ".gz", and a name without one gives nothing.
      // The rest of the name is replaced by a random one, so equal names don't collide.
      const ending = /\.\w+$/.exec(file.name)?.[0] ?? ''
      const id = `${ownerFolder(call)}/${folder}/${randomUUID()}${ending}`
      files(call.service).add({ id, type: file.type, bytes: await file.arrayBuffer() })
      const address = addressOf(call, id)
      return { objectName: id, previewUrl: address, url: address }
    }),
  )
}

/**
 * An empty folder parameter counts as missing, too.
 */
const chosenFolder = ({ query }: Call) => query.get('folder') || 'general'

feature({
  for: OFFICE_ROLES,
  routes: [
    post('/files/upload', async call => (await keepFiles(call, 'file', chosenFolder(call)))[0]),
    post('/files/upload-multiple', call => keepFiles(call, 'files', chosenFolder(call))),
    get('/files/url/:objectName{.+}', (call, objectName) => {
      if (!files(call.service).find(objectName)) throw notFound('Dosya bulunamadı.')
      return { previewUrl: addressOf(call, objectName) }
    }),
    del('/files/:objectName{.+}', (call, objectName) => {
      // The slash belongs to the comparison: without it, a folder "abc" would also match names in
      // "abcd". A file in another folder gets the same 404 as a missing one.
      if (!objectName.startsWith(`${ownerFolder(call)}/`)) throw notFound('Dosya bulunamadı.')
      files(call.service).remove(objectName)
    }),
  ],
})

feature({
  for: 'everyone',
  routes: get('/files/public/preview/:objectName{.+}', ({ service }, objectName) => {
    const { type, bytes } = files(service).get(objectName)
    // The header tells browsers to keep to the stored type instead of guessing one from the bytes.
    return new Response(bytes, { headers: { 'Content-Type': type, 'X-Content-Type-Options': 'nosniff' } })
  }),
})
