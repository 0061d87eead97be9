/*
 * Lets system administrators manage bazaars, their cover images, 3-D scenes and hotspots, and
 * plays the part of the file storage. A scene takes three steps: `grantUpload` makes a file row
 * and an upload address, `takeFile` counts the bytes sent there, and the finalize route queues the
 * scene once the file is complete. The file row's id ties the steps together, travelling as
 * `blobPath`. Hotspots are saved as a whole list, with a token on each to detect changes made in
 * between.
 */
import { PROVINCES } from '@/utils/provinces'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import { conflict, invalid, Refusal } from '../../refusal'
import { overlay, type RowOf, table } from '../../tables'
import { addressOf, keepFiles } from '../shell/files'
import { bazaars } from './bazaars'
import { NO_SCENE, processingOf, queueScene } from './scenes'

const view = (bazaar: RowOf<typeof bazaars>) => {
  // The two raw fields stay out of the answer; `processingOf` turns them into a status at the time
  // of reading. A scene queued 30 seconds ago is pending, at 90 seconds it is processing, and from
  // two minutes on it is ready or failed.
  const { sceneQueuedAt: _, sceneError: _error, ...fields } = bazaar
  return { ...fields, ...processingOf(bazaar) }
}

function checkBazaar({ service }: Call, { id, name, city, slug }: RowOf<typeof bazaars>) {
  if (!name.trim() || !city.trim() || !slug) throw invalid('Ad, şehir ve slug zorunludur.')
  // The row's own id is left out of the comparison, so a bazaar can be saved again with its slug
  // unchanged.
  if (bazaars(service).all.some(other => other.slug === slug && other.id !== id))
    throw conflict('Bu slug başka bir çarşıda kullanılıyor.', 'SLUG_TAKEN')
}

/**
 * 1 GiB, or 1,073,741,824 bytes. A file of exactly this size is still accepted.
 */
const MOST_SCENE_BYTES = 1024 ** 3

/** Files that are being uploaded to the storage, with the number of bytes received. The content isn't kept. */
export const sceneFiles = table({ blocks: {} as Partial<Record<string, number>>, bytes: 0, isComplete: false })

function grantUpload(call: Call, id: string) {
  const { service, body } = call
  // The result isn't used: the lookup is a check on the id, made before a file row is added.
  bazaars(service).get(id)
  const fileName = body.text('fileName')
  if (body.number('contentLength') > MOST_SCENE_BYTES) throw new Refusal(413, 'Dosya çok büyük.')
  const { origin } = new URL(call.request.url)
  const file = sceneFiles(service).add({})
  return {
    uploadUrl: `${origin}/api/scene-storage/${file.id}/${encodeURIComponent(fileName)}?sig=demo`,
    blobPath: file.id,
    finalPublicUrl: addressOf(call, `scenes/${file.id}/${fileName}`),
    maxSplatBytes: MOST_SCENE_BYTES,
  }
}

/**
 * Reads the stream piece by piece and keeps just the sum, so a large file never sits in memory as
 * a whole. A request without a body counts as 0.
 */
async function countBytes({ body }: Request) {
  let bytes = 0
  if (body) for await (const piece of body) bytes += piece.length
  return bytes
}

/**
 * Answers like the storage: a small file arrives in one request, a larger one in blocks and a list of them at the end.
 */
async function takeFile({ service, request, query }: Call, id: string) {
  const file = sceneFiles(service).get(id)
  const bytes = await countBytes(request)
  const part = query.get('comp')
  // Stored under the block's id, so a block that is sent again replaces its earlier size instead
  // of being counted twice.
  if (part === 'block') file.blocks[query.get('blockid') ?? ''] = bytes
  else {
    // The closing request carries the list of blocks, not content, so its own length is ignored.
    // Blocks of 4 and 6 bytes make a file of 10. A file sent in one request has no `comp` and uses
    // the counted bytes.
    const inBlocks = Object.values(file.blocks).reduce<number>((sum, size = 0) => sum + size, 0)
    Object.assign(file, { bytes: part === 'blocklist' ? inBlocks : bytes, isComplete: true })
  }
  return new Response(null, { status: 201 })
}

const hotspots = table({
  bazaarId: '',
  tenantId: '',
  label: null as string | null,
  positionX: 0,
  positionY: 0,
  positionZ: 0,
  radiusMeters: 1.5,
  isActive: true,
  concurrencyToken: 1,
})

const hotspotsOf = (service: object, bazaarId: string) =>
  hotspots(service).all.filter(hotspot => hotspot.bazaarId === bazaarId)

/** Acts as a visitor of the public viewer who marks a shop's place in the scene. */
export const sceneViewerPlaces = (
  service: object,
  bazaarId: string,
  tenantId: string,
  place: Partial<RowOf<typeof hotspots>> = {},
) => hotspots(service).add({ bazaarId, tenantId, positionX: 2.5, positionY: 1.6, positionZ: 4, ...place })

/** Replaces the stored list by the sent one. Refused when a hotspot in it was changed since the client read it. */
function replaceHotspots({ service, body }: Call, bazaarId: string) {
  const stored = hotspotsOf(service, bazaarId)
  // The whole list is checked before anything is written, so a conflict leaves the stored hotspots
  // as they were.
  const sent = body.items('hotspots').map(item => {
    const known = stored.find(({ id }) => id === item.textOrNull('id'))
    // An item without an id is new and needs no token. An id that is no longer stored has no token
    // to match, so a hotspot deleted in the meantime is a conflict too.
    if (item.textOrNull('id') && known?.concurrencyToken !== item.number('concurrencyToken'))
      throw conflict('Hotspotlar bu sırada değişti.', 'CONCURRENCY_CONFLICT')
    return { known, fields: item.raw }
  })
  // `stored` is a filtered copy, so removing rows doesn't disturb the loop.
  for (const { id } of stored) if (!sent.some(({ known }) => known?.id === id)) hotspots(service).remove(id)
  for (const { known, fields } of sent) {
    // A new hotspot gets 1 and a stored 3 becomes 4. The value is spread after the sent fields, so
    // the client's own token can't replace it.
    const concurrencyToken = (known?.concurrencyToken ?? 0) + 1
    const { blank } = hotspots(service)
    const next = overlay(known ?? hotspots(service).add({}), blank, { ...Object(fields), concurrencyToken })
    // Set after the overlay, so that a `bazaarId` among the sent fields can't move the hotspot to
    // another bazaar.
    next.bazaarId = bazaarId
  }
}

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/bazaars', ({ service }) => bazaars(service).all.map(view)),
    post('/admin/bazaars', call => {
      // The draft is checked before it is added; a refused one never becomes a row.
      const draft = bazaars(call.service).draft(call.body.raw)
      checkBazaar(call, draft)
      return { id: bazaars(call.service).add(draft).id }
    }),
    put('/admin/bazaars/:id', (call, id) => {
      const rows = bazaars(call.service)
      // Works on a copy, because `checkBazaar` may still refuse the changes and the stored row
      // must not have taken them by then.
      const changed = overlay({ ...rows.get(id) }, rows.blank, call.body.raw)
      checkBazaar(call, changed)
      rows.change(id, changed)
    }),
    del('/admin/bazaars/:id', ({ service }, id) => bazaars(service).remove(id)),
    post('/admin/bazaars/:id/cover-image', async (call, id) => {
      const [image] = await keepFiles(call, 'file', 'bazaars')
      bazaars(call.service).change(id, { imageUrl: image?.objectName })
      return image
    }),
    del('/admin/bazaars/:id/cover-image', ({ service }, id) => void bazaars(service).change(id, { imageUrl: null })),
    post('/admin/bazaars/:id/splat-upload-sas', grantUpload),
    post('/admin/bazaars/:id/splat-finalize', ({ service, body }, id) => {
      // Stops a scene from being queued while its blocks are still arriving: `isComplete` turns
      // true with the closing list or a single-request upload.
      if (!sceneFiles(service).get(body.text('blobPath')).isComplete) throw invalid('Dosya tam yüklenmedi.')
      queueScene(bazaars(service).get(id), body.text('finalPublicUrl'))
    }),
    del('/admin/bazaars/:id/splat', ({ service }, id) => void bazaars(service).change(id, NO_SCENE)),
    get('/admin/bazaars/:id/hotspots', ({ service }, id) => hotspotsOf(service, id)),
    put('/admin/bazaars/:id/hotspots', replaceHotspots),
  ],
})

// Access is set per feature, so the routes that need no token have one of their own.
feature({
  for: 'everyone',
  routes: [
    get('/locations/tr', () => [
      {
        country: 'Türkiye',
        provinces: PROVINCES.map(({ ilAdi: name, ilceler: districts }) => ({ name, districts })),
      },
    ]),
    put('/scene-storage/:id/:name', takeFile),
  ],
})
