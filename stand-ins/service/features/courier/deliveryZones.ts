/*
 * Keeps the delivery zones and the delivery settings of a restaurant, and serves a drawn map tile
 * to show them on. Creating and changing a zone share the same reading of the body, but a change
 * treats a missing amount as "leave it", while a new zone stores it as null.
 */
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import { pngPicture } from '../../officeFiles'
import { invalid } from '../../refusal'
import { overlay, type RowOf, table } from '../../tables'

export const deliveryZones = table({
  name: '',
  geoJson: null as string | null,
  isActive: true,
  priority: 0,
  extraDeliveryFee: null as number | null,
  minOrderAmount: null as number | null,
  estimatedDeliveryTime: null as number | null,
})

export const deliverySettings = table({
  autoAssignCourier: false,
  maxAssignRadius: 5,
  courierAcceptTimeout: 30,
  maxReassignAttempts: 5,
  preferOwnCouriers: true,
  usePoolCouriers: true,
  useDistanceBasedFee: false,
  baseDeliveryFee: 30,
  perKmFee: 5,
  peakHourMultiplier: 1.5,
  peakHours: '',
})

/**
 * Tells clients whether a boundary has been drawn, so they needn't look into the geoJson text.
 */
const view = (zone: RowOf<typeof deliveryZones>) => ({ ...zone, hasArea: Boolean(zone.geoJson) })

/**
 * Uses -1 as the mark for a missing amount and turns it into null. 0 stays a real amount, and
 * other negative values such as -0.5 or -2 are refused.
 */
const readAmount = ({ body }: Call, name: string) => {
  const amount = body.number(name, -1)
  if (amount < -1 || (amount < 0 && amount !== -1)) throw invalid('Tutarlar negatif olamaz.')
  return amount === -1 ? null : amount
}

const read = (call: Call) => ({
  name: call.body.text('name'),
  extraDeliveryFee: readAmount(call, 'extraDeliveryFee'),
  minOrderAmount: readAmount(call, 'minOrderAmount'),
  estimatedDeliveryTime: readAmount(call, 'estimatedDeliveryTime'),
  priority: call.body.number('priority', 0),
})

function change(call: Call, id: string) {
  const zone = deliveryZones(call.tenant).get(id)
  const { body } = call
  // A body without a name is the on/off switch of the list: it sets only isActive and leaves all
  // other fields alone.
  if (!body.textOrNull('name')) {
    zone.isActive = body.flag('isActive')
    return
  }
  const { extraDeliveryFee, minOrderAmount, estimatedDeliveryTime, ...fields } = read(call)
  // With a stored fee of 20, sending no fee keeps 20, sending 0 stores 0, and the clear flag
  // stores null even if a fee is sent along.
  Object.assign(zone, fields, {
    // Null keeps the stored value; only its `clear…` flag removes it.
    extraDeliveryFee: body.flag('clearExtraDeliveryFee', false) ? null : (extraDeliveryFee ?? zone.extraDeliveryFee),
    minOrderAmount: body.flag('clearMinOrderAmount', false) ? null : (minOrderAmount ?? zone.minOrderAmount),
    estimatedDeliveryTime: estimatedDeliveryTime ?? zone.estimatedDeliveryTime,
  })
  // A boundary that is absent or not a string leaves the stored one alone; an empty string removes
  // it.
  const boundary = body.raw && typeof body.raw === 'object' && 'geoJson' in body.raw ? body.raw.geoJson : null
  if (typeof boundary === 'string') zone.geoJson = boundary || null
}

feature({
  module: 'courier',
  routes: [
    get('/courier/zones', ({ tenant }) => deliveryZones(tenant).all.map(view)),
    post('/courier/zones', call =>
      view(deliveryZones(call.tenant).add({ ...read(call), geoJson: call.body.textOrNull('geoJson') })),
    ),
    put('/courier/zones/:id', change),
    del('/courier/zones/:id', ({ tenant }, id) => deliveryZones(tenant).remove(id)),
    get('/courier/delivery-settings', ({ tenant }) => {
      // A restaurant has one row of settings, so its id means nothing to the client and is left
      // out.
      const { id: _, ...settings } = deliverySettings(tenant).single
      return { value: settings }
    }),
    put('/courier/delivery-settings', ({ tenant, body }) => {
      overlay(deliverySettings(tenant).single, deliverySettings(tenant).blank, body.raw)
    }),
  ],
})

const TILE_PIXELS = 256
/**
 * Must divide the tile's 256 pixels evenly. Each tile then starts with a street 4 pixels wide, at
 * 0, 64, 128 and 192, and the pattern runs on without a seam into the next tile.
 */
const STREET_EVERY = 64

/** Plain streets: enough to recognise a map without fetching tiles from the internet. */
const mapTile = pngPicture(TILE_PIXELS, TILE_PIXELS, (x, y) =>
  x % STREET_EVERY < 4 || y % STREET_EVERY < 4 ? 255 : 232,
)

// The same picture answers every zoom level and position, so it is drawn once on loading and the
// parameters of the path are ignored.
feature({
  for: 'everyone',
  routes: get(
    '/map-tiles/:z/:x/:y',
    () => new Response(new Uint8Array(mapTile), { headers: { 'Content-Type': 'image/png' } }),
  ),
})
