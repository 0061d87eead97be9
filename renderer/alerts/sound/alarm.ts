import { create } from 'zustand'
import { readLocal, writeLocal } from '@/utils/localStore'
import type { RingingKind } from '../queue/orderQueue'
import { type AlarmState, clampAlarmRingSeconds, ringFor, SILENCE, settleRinging, withoutOrders } from './alarmState'
import { ALERT_MUTE_KEY, createPlayer } from './player'

const REPEAT_MS = 2500

interface AlarmView {
  isRinging: boolean
  /** The alarm is on but silent: browsers allow no sound until the user has touched the page. */
  isBlocked: boolean
  isMuted: boolean
}

/** The alarm's state, as screens show it. */
export const useAlarm = create<AlarmView>(() => ({
  isRinging: false,
  isBlocked: false,
  isMuted: readLocal(ALERT_MUTE_KEY) === 'true',
}))

let state: AlarmState = SILENCE
let ringMs = clampAlarmRingSeconds(undefined) * 1000
let timer: ReturnType<typeof setInterval> | undefined

const player = createPlayer({
  wanted: () => (state.startedAt === null ? null : state.sound),
  onBlocked: isBlocked => useAlarm.setState({ isBlocked: isBlocked && state.startedAt !== null }),
})
export const { setOrderSound, unlock: unlockSound } = player

/** Takes effect at once, also for an alarm that rings already. */
export function setAlarmRingSeconds(seconds: unknown) {
  ringMs = clampAlarmRingSeconds(seconds) * 1000
}
export const alarmRingMs = () => ringMs

function setAlarmState(next: AlarmState) {
  if (next === state) return
  state = next
  if (state.startedAt !== null) return
  clearInterval(timer)
  player.silence()
  useAlarm.setState({ isRinging: false, isBlocked: false })
}

/** Rings until the user reacts or the business's ring time is over. */
export function startAlertAlarm(kind: RingingKind, ids: readonly string[]) {
  if (useAlarm.getState().isMuted) return
  setAlarmState(ringFor(state, kind, ids, performance.now()))
  useAlarm.setState({ isRinging: true })
  clearInterval(timer)
  timer = setInterval(() => {
    if (state.startedAt !== null && performance.now() - state.startedAt >= ringMs) stopAlertAlarm()
    else player.ring()
  }, REPEAT_MS)
  player.ring()
}

export const stopAlertAlarm = () => setAlarmState(SILENCE)
export const keepCallRingOnly = () => setAlarmState(withoutOrders(state))

/** Drops alerts that no longer wait, such as a call that another waiter has answered. */
export const settleAlarm = (kind: RingingKind, isStillOpen: (id: string) => boolean) =>
  setAlarmState(settleRinging(state, kind, isStillOpen))

/** Mutes only the sound: alerts are still shown. */
export function toggleAlertMute() {
  const isMuted = !useAlarm.getState().isMuted
  useAlarm.setState({ isMuted })
  writeLocal(ALERT_MUTE_KEY, String(isMuted))
  if (isMuted) stopAlertAlarm()
}

export function closeAlarm() {
  stopAlertAlarm()
  player.close()
}
