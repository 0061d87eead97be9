/*
 * Prepares the ordering settings for a form, works out what the user changed and refuses
 * unsuitable values. orderingForm and orderingPatch must agree on how an absent value looks, or an
 * untouched form would yield a patch: a missing price is null in both, and a limit of 0 becomes
 * null in the form and 0 again before it is compared. refuseOrdering looks at the form alone, and
 * orderingPatch doesn't call it.
 */
import type { MenuOrderingPatch, MenuOrderingSettings } from '@/services/api/menuOrdering'

/**
 * The literal names serve both the OrderingForm type and the comparison in orderingPatch, so a
 * switch added here is compared without further code.
 */
const SWITCHES = [
  'enabled',
  'deliveryEnabled',
  'pickupEnabled',
  'tableEnabled',
  'tableRequiresLogin',
  'chatEnabled',
  'respectWorkingHours',
] as const

/**
 * Upper limits, themselves still accepted.
 */
export const MOST = { amount: 1_000_000, cooldownSeconds: 3600, openOrders: 1000, cuisines: 5 }

/** The settings that the screen edits. An emptied limit is null. */
export type OrderingForm = Pick<
  MenuOrderingSettings,
  (typeof SWITCHES)[number] | 'minAmount' | 'deliveryFee' | 'paymentMethods'
> & {
  cooldownSeconds: number | null
  maxOpenOrders: number | null
  dulmaroListed: boolean
  dulmaroCuisines: string[]
}

export function orderingForm(stored: MenuOrderingSettings): OrderingForm {
  const { minAmount, deliveryFee, paymentMethods, cooldownSeconds, maxOpenOrders, dulmaroListed, dulmaroCuisines } =
    stored
  // Prices use ?? so that 0 stays 0, which differs from no price. The two limits use || so that 0
  // is shown as an empty field.
  return {
    enabled: stored.enabled,
    deliveryEnabled: stored.deliveryEnabled,
    pickupEnabled: stored.pickupEnabled,
    tableEnabled: stored.tableEnabled,
    tableRequiresLogin: stored.tableRequiresLogin,
    chatEnabled: stored.chatEnabled,
    respectWorkingHours: stored.respectWorkingHours,
    minAmount: minAmount ?? null,
    deliveryFee: deliveryFee ?? null,
    paymentMethods,
    cooldownSeconds: cooldownSeconds || null,
    maxOpenOrders: maxOpenOrders || null,
    dulmaroListed: dulmaroListed === true,
    dulmaroCuisines: dulmaroCuisines ?? [],
  }
}

/** The order in which entries were ticked doesn't matter. */
const isSameSet = (some: readonly string[], others: readonly string[]) =>
  some.length === others.length && some.every(entry => others.includes(entry))

/**
 * Only the changed settings, so that two users can change different ones at the same time. Null if none has changed.
 */
export function orderingPatch(form: OrderingForm, stored: MenuOrderingSettings): MenuOrderingPatch | null {
  const patch: MenuOrderingPatch = {}
  for (const name of SWITCHES) if (form[name] !== stored[name]) patch[name] = form[name]
  // A stored 150 that is emptied gives clearMinAmount, while 0 typed in its place gives a
  // minAmount of 0.
  if (form.minAmount !== (stored.minAmount ?? null))
    Object.assign(patch, form.minAmount === null ? { clearMinAmount: true } : { minAmount: form.minAmount })
  if (form.deliveryFee !== (stored.deliveryFee ?? null))
    Object.assign(patch, form.deliveryFee === null ? { clearDeliveryFee: true } : { deliveryFee: form.deliveryFee })
  // These two have no clear flag. A stored 5 that is emptied sends 0; a stored 0, null in the
  // form, compares as 0 with 0 and sends nothing.
  for (const name of ['cooldownSeconds', 'maxOpenOrders'] as const)
    if ((form[name] ?? 0) !== stored[name]) patch[name] = form[name] ?? 0
  if (!isSameSet(form.paymentMethods, stored.paymentMethods)) patch.paymentMethods = form.paymentMethods
  // orderingForm fills in false and an empty list where the record lacks these settings, so they
  // are compared only if the record has them.
  if (typeof stored.dulmaroListed === 'boolean' && form.dulmaroListed !== stored.dulmaroListed)
    patch.dulmaroListed = form.dulmaroListed
  if (stored.dulmaroCuisines && !isSameSet(form.dulmaroCuisines, stored.dulmaroCuisines))
    patch.dulmaroCuisines = form.dulmaroCuisines
  return Object.keys(patch).length > 0 ? patch : null
}

export function refuseOrdering(form: OrderingForm): string | undefined {
  const { enabled, deliveryEnabled, pickupEnabled, tableEnabled } = form
  if (form.paymentMethods.length === 0) return 'En az bir ödeme yöntemi seçilmelidir.'
  // Without an order type the form is still accepted as long as ordering is switched off.
  if (enabled && !deliveryEnabled && !pickupEnabled && !tableEnabled)
    return 'Sipariş alma açıkken en az bir sipariş tipi (paket / gel-al / masa) seçili olmalıdır.'
  // An emptied price counts as 0 and passes, and so does exactly 1,000,000.
  if ((form.minAmount ?? 0) > MOST.amount) return 'Minimum sepet tutarı geçersiz (0 – 1.000.000 arası bir sayı girin).'
  if ((form.deliveryFee ?? 0) > MOST.amount) return 'Teslimat ücreti geçersiz (0 – 1.000.000 arası bir sayı girin).'
  if ((form.cooldownSeconds ?? 0) > MOST.cooldownSeconds)
    return `Sipariş bekleme süresi geçersiz (0 – ${MOST.cooldownSeconds} arası tam sayı girin).`
  if ((form.maxOpenOrders ?? 0) > MOST.openOrders)
    return `Açık sipariş tavanı geçersiz (0 – ${MOST.openOrders} arası tam sayı girin).`
  if (form.dulmaroCuisines.length > MOST.cuisines) return `En fazla ${MOST.cuisines} mutfak türü seçilebilir.`
}

/**
 * "online" can stay ticked while ordering is off; the result is false then.
 */
export const isOnlinePaymentOn = ({ enabled, paymentMethods }: Pick<OrderingForm, 'enabled' | 'paymentMethods'>) =>
  enabled && paymentMethods.includes('online')
