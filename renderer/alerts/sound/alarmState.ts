import { readNumber } from '@/utils/numbers'
import type { RingingKind } from '../queue/orderQueue'

export type AlarmSound = 'call' | 'order'

/** The alerts for which the alarm rings, and how. */
export interface AlarmState {
  /** Ids of the alerts that weren't handled yet. */
  ringing: Partial<Record<RingingKind, ReadonlySet<string>>>
  /** The sound of the latest alert. */
  sound: AlarmSound
  /** When the latest alert came, by `performance.now`. Null while the alarm is silent. */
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

/** Drops alerts that were handled elsewhere. Silent once none is left. */
export function settleRinging(state: AlarmState, kind: RingingKind, isStillOpen: (id: string) => boolean): AlarmState {
  const before = state.ringing[kind]
  if (!before?.size) return state
  const ringing = { ...state.ringing, [kind]: new Set([...before].filter(isStillOpen)) }
  return Object.values(ringing).some(ids => ids.size > 0) ? { ...state, ringing } : SILENCE
}

/** Keeps only waiter calls: the orders were seen, but a called waiter may still be on the way. */
export const withoutOrders = ({ ringing, startedAt }: AlarmState): AlarmState =>
  ringing.call?.size ? { ringing: { call: ringing.call }, sound: 'call', startedAt } : SILENCE
