import { readNumber } from '@/utils/numbers'
import type { RingingKind } from '../queue/orderQueue'

export type AlarmSound = 'call' | 'order'

/** What the alarm rings for. */
export interface AlarmState {
  /** Identifiers that nobody has dealt with yet. */
  ringing: Partial<Record<RingingKind, ReadonlySet<string>>>
  /** That of the latest alert. */
  sound: AlarmSound
  /** When the latest alert came, in milliseconds since 1970; null while it is silent. */
  startedAt: number | null
}

export const SILENCE: AlarmState = { ringing: {}, sound: 'order', startedAt: null }

export const MIN_ALARM_RING_SECONDS = 5
export const MAX_ALARM_RING_SECONDS = 300
export const DEFAULT_ALARM_RING_SECONDS = 60

export function clampAlarmRingSeconds(value: unknown): number {
  const seconds = readNumber(value) ?? 0
  if (seconds <= 0) return DEFAULT_ALARM_RING_SECONDS
  return Math.min(MAX_ALARM_RING_SECONDS, Math.max(MIN_ALARM_RING_SECONDS, Math.round(seconds)))
}

/** Every alert restarts the full ring time. */
export const ringFor = (
  { ringing }: AlarmState,
  kind: RingingKind,
  ids: readonly string[],
  now: number,
): AlarmState => ({
  ringing: { ...ringing, [kind]: new Set([...(ringing[kind] ?? []), ...ids]) },
  sound: kind === 'call' ? 'call' : 'order',
  startedAt: now,
})

/** Drops what was dealt with elsewhere; silent once nothing is left. */
export function settleRinging(state: AlarmState, kind: RingingKind, isStillOpen: (id: string) => boolean): AlarmState {
  const before = state.ringing[kind]
  if (!before?.size) return state
  const ringing = { ...state.ringing, [kind]: new Set([...before].filter(isStillOpen)) }
  return Object.values(ringing).some(ids => ids.size > 0) ? { ...state, ringing } : SILENCE
}

/** The orders were seen; a waiter who is called may still be on the way. */
export const withoutOrders = ({ ringing, startedAt }: AlarmState): AlarmState =>
  ringing.call?.size ? { ringing: { call: ringing.call }, sound: 'call', startedAt } : SILENCE
