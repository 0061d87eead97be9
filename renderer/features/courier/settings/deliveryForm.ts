/*
 * Turns stored delivery settings of uncertain shape into form values, checks them and builds the
 * complete request from them. Defaults are filled in by deliveryForm alone: a number that the user
 * empties later stays null in the form and is sent as 0, not as its default. The check reads null
 * as 0 as well, so it judges the very values that deliveryRequest would send, but neither function
 * calls the other.
 */
import type { DeliverySettings } from '@/services/api/courierSettings'
import { readNumber } from '@/utils/numbers'

const DEFAULTS: DeliverySettings = {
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
}

/**
 * Both limits are inclusive: 10 and 1 pass, 9 and 0 are refused.
 */
export const MOST_LENIENT = { acceptTimeout: 10, reassignAttempts: 1 }

/** As in the settings, but an emptied number is null. */
export type DeliveryForm = {
  /**
   * Mapped over the settings' keys, so a number added there becomes nullable here without further
   * work.
   */
  [Name in keyof DeliverySettings]: DeliverySettings[Name] extends number ? number | null : DeliverySettings[Name]
}

/** Missing and malformed settings are replaced by their defaults. */
export function deliveryForm(stored: Partial<Record<keyof DeliverySettings, unknown>>): DeliveryForm {
  // Nothing is coerced: a stored "false" or 1 isn't a boolean and gives the default.
  const flag = (name: 'autoAssignCourier' | 'preferOwnCouriers' | 'usePoolCouriers' | 'useDistanceBasedFee') => {
    const value = stored[name]
    return typeof value === 'boolean' ? value : DEFAULTS[name]
  }
  const { peakHours } = stored
  return {
    autoAssignCourier: flag('autoAssignCourier'),
    maxAssignRadius: readNumber(stored.maxAssignRadius) ?? DEFAULTS.maxAssignRadius,
    courierAcceptTimeout: readNumber(stored.courierAcceptTimeout) ?? DEFAULTS.courierAcceptTimeout,
    maxReassignAttempts: readNumber(stored.maxReassignAttempts) ?? DEFAULTS.maxReassignAttempts,
    preferOwnCouriers: flag('preferOwnCouriers'),
    usePoolCouriers: flag('usePoolCouriers'),
    useDistanceBasedFee: flag('useDistanceBasedFee'),
    baseDeliveryFee: readNumber(stored.baseDeliveryFee) ?? DEFAULTS.baseDeliveryFee,
    perKmFee: readNumber(stored.perKmFee) ?? DEFAULTS.perKmFee,
    peakHourMultiplier: readNumber(stored.peakHourMultiplier) ?? DEFAULTS.peakHourMultiplier,
    peakHours: typeof peakHours === 'string' ? peakHours : DEFAULTS.peakHours,
  }
}

/** Checks the only two numbers with a minimum above 0. The fields themselves don't accept negative numbers. */
export function validateDeliverySettings({
  courierAcceptTimeout,
  maxReassignAttempts,
}: DeliveryForm): string | undefined {
  // An emptied field counts as 0, so it is refused like any other value below the minimum.
  if ((courierAcceptTimeout ?? 0) < MOST_LENIENT.acceptTimeout)
    return `Atama zaman aşımı en az ${MOST_LENIENT.acceptTimeout} saniye olmalıdır.`
  if ((maxReassignAttempts ?? 0) < MOST_LENIENT.reassignAttempts)
    return `Maksimum yeniden atama denemesi en az ${MOST_LENIENT.reassignAttempts} olmalıdır.`
}

/**
 * The numbers must follow the spread, because later keys win over the nullable ones copied by it.
 */
export const deliveryRequest = (form: DeliveryForm): DeliverySettings => ({
  ...form,
  maxAssignRadius: form.maxAssignRadius ?? 0,
  courierAcceptTimeout: form.courierAcceptTimeout ?? 0,
  maxReassignAttempts: form.maxReassignAttempts ?? 0,
  baseDeliveryFee: form.baseDeliveryFee ?? 0,
  perKmFee: form.perKmFee ?? 0,
  peakHourMultiplier: form.peakHourMultiplier ?? 0,
  peakHours: form.peakHours.trim(),
})
