/*
 * Tests the patch and the refusals against one stored record. Each row lays a partial change over
 * the form made from that record, so the result comes from that change alone.
 */
import { expect, test } from 'vitest'
import type { MenuOrderingSettings } from '@/services/api/menuOrdering'
import { type OrderingForm, orderingForm, orderingPatch, refuseOrdering } from './orderingPatch'

/**
 * The cooldown of 0 becomes null in the form, so the empty change also proves that this null isn't
 * taken for an edit. Delivery is the only order type that is on: switching it off leaves none.
 */
const stored: MenuOrderingSettings = {
  enabled: true,
  deliveryEnabled: true,
  pickupEnabled: false,
  tableEnabled: false,
  tableRequiresLogin: true,
  chatEnabled: true,
  respectWorkingHours: true,
  minAmount: 150,
  deliveryFee: null,
  paymentMethods: ['cash', 'online'],
  availablePaymentMethods: ['cash', 'card_on_delivery', 'online'],
  cooldownSeconds: 0,
  maxOpenOrders: 5,
}

// An emptied price gives a clear flag, an emptied open-order limit gives 0.
test.each<[Partial<OrderingForm>, object | null]>([
  [{}, null],
  [{ minAmount: null }, { clearMinAmount: true }],
  [
    { minAmount: 150.5, deliveryFee: 0 },
    { minAmount: 150.5, deliveryFee: 0 },
  ],
  [
    { cooldownSeconds: 60, maxOpenOrders: null },
    { cooldownSeconds: 60, maxOpenOrders: 0 },
  ],
  [{ paymentMethods: ['online', 'cash'] }, null],
  [{ paymentMethods: ['cash'] }, { paymentMethods: ['cash'] }],
  [{ pickupEnabled: true }, { pickupEnabled: true }],
  // If the marketplace isn't offered, its settings aren't sent.
  [{ dulmaroListed: true, dulmaroCuisines: ['kebap'] }, null],
])('%j sends %j', (change, patch) => {
  expect(orderingPatch({ ...orderingForm(stored), ...change }, stored)).toEqual(patch)
})

// The spread string makes six cuisines, one above the limit, just as 3601 is one second above.
test.each<[Partial<OrderingForm>, string | undefined]>([
  [{ paymentMethods: [] }, 'En az bir ödeme yöntemi seçilmelidir.'],
  [{ deliveryEnabled: false }, 'Sipariş alma açıkken en az bir sipariş tipi (paket / gel-al / masa) seçili olmalıdır.'],
  [{ deliveryEnabled: false, enabled: false }, undefined],
  [{ cooldownSeconds: 3601 }, 'Sipariş bekleme süresi geçersiz (0 – 3600 arası tam sayı girin).'],
  [{ dulmaroCuisines: [...'abcdef'] }, 'En fazla 5 mutfak türü seçilebilir.'],
])('%j is refused with %s', (change, refusal) => {
  expect(refuseOrdering({ ...orderingForm(stored), ...change })).toBe(refusal)
})
