import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  closeAlarm,
  setAlarmRingSeconds,
  setOrderSound,
  settleAlarm,
  startAlertAlarm,
  toggleAlertMute,
  unlockSound,
  useAlarm,
} from './alarm'
import { playAlertBeep } from './player'

/** Hertz of the tones that the replaced audio context has played. */
let played: number[] = []
let isLocked = false

class TestAudioContext {
  state = isLocked ? 'suspended' : 'running'
  currentTime = 0
  createGain = () => ({
    gain: { setValueAtTime() {}, exponentialRampToValueAtTime() {} },
    connect: () => {},
    disconnect() {},
  })
  createOscillator = () => ({
    frequency: {
      set value(hertz: number) {
        played.push(hertz)
      },
    },
    connect: (node: unknown) => node,
    start() {},
    stop() {},
  })
  #waiting: (() => void)[] = []
  /** As in a browser, all calls stay pending until the user touches the page. */
  resume() {
    return new Promise<void>(resolve => {
      this.#waiting.push(resolve)
      if (isLocked) return
      this.state = 'running'
      for (const answer of this.#waiting) answer()
    })
  }
  close = async () => {}
}

class TestSoundFile {
  static readyState = 0
  static play = vi.fn(async () => {})
  error = null
  currentTime = 0
  play = TestSoundFile.play
  pause() {}
  get readyState() {
    return TestSoundFile.readyState
  }
}

/** The sounds played since the last call. */
function heard() {
  const sounds = played
    .join(' ')
    .replaceAll('880 660 880 660 880 660', 'call')
    .replaceAll('523 659 784 523 659 784', 'order')
  played = []
  return sounds
}

beforeEach(() => {
  vi.useFakeTimers()
  const stored = new Map<string, string>()
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => stored.set(key, text),
  })
  vi.stubGlobal('AudioContext', TestAudioContext)
  vi.stubGlobal('Audio', TestSoundFile)
  vi.stubGlobal('HTMLMediaElement', { HAVE_ENOUGH_DATA: 4 })
  isLocked = false
})
afterEach(() => {
  closeAlarm()
  setOrderSound(null)
  heard()
  useAlarm.setState({ isMuted: false })
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('the alarm rings every 2.5 s, for the full time after the latest alert', async () => {
  setAlarmRingSeconds(10)
  startAlertAlarm('call', ['call-1'])
  await vi.advanceTimersByTimeAsync(5000)
  expect(heard()).toBe('call call call')
  startAlertAlarm('order', ['order-1'])
  await vi.advanceTimersByTimeAsync(9900)
  expect([heard(), useAlarm.getState().isRinging]).toEqual(['order order order order', true])
  await vi.advanceTimersByTimeAsync(60_000)
  expect([heard(), useAlarm.getState().isRinging]).toEqual(['', false])
})

test('the alarm rings until the last of its orders is handled', () => {
  for (const id of ['order-1', 'order-2']) startAlertAlarm('order', [id])
  settleAlarm('order', id => id === 'order-1')
  expect(useAlarm.getState().isRinging).toBe(true)
  settleAlarm('order', () => false)
  expect(useAlarm.getState().isRinging).toBe(false)
})

test.each([
  [2, 5],
  [1000, 300],
  [0, 60],
  ['', 60],
])('a ring time of "%s" means %i s', async (setting, seconds) => {
  setAlarmRingSeconds(setting)
  startAlertAlarm('order', [])
  await vi.advanceTimersByTimeAsync(seconds * 1000 - 1)
  expect(useAlarm.getState().isRinging).toBe(true)
  await vi.advanceTimersByTimeAsync(2501)
  expect(useAlarm.getState().isRinging).toBe(false)
})

test('a page that may not sound yet says so, and rings at the first touch', async () => {
  isLocked = true
  startAlertAlarm('order', ['order-1'])
  await vi.advanceTimersByTimeAsync(2500)
  expect([heard(), useAlarm.getState().isBlocked]).toEqual(['', true])
  isLocked = false
  await unlockSound()
  expect([heard(), useAlarm.getState().isBlocked]).toEqual(['order', false])
})

test('a muted computer neither rings nor beeps, and unmuting brings no missed alarm back', () => {
  startAlertAlarm('order', ['order-1'])
  heard()
  toggleAlertMute()
  startAlertAlarm('order', ['order-2'])
  expect([heard(), playAlertBeep()]).toEqual(['', false])
  toggleAlertMute()
  expect([useAlarm.getState().isRinging, playAlertBeep(), playAlertBeep()]).toEqual([false, true, false])
})

test('a clock that is put back neither silences the beep nor prolongs the alarm', async () => {
  startAlertAlarm('order', ['order-1'])
  await vi.advanceTimersByTimeAsync(2500)
  expect(playAlertBeep()).toBe(true)
  vi.setSystemTime(Date.now() - 3 * 60 * 60_000)
  await vi.advanceTimersByTimeAsync(60_000)
  expect([playAlertBeep(), useAlarm.getState().isRinging]).toEqual([true, false])
})

test("the business's own sound rings once it has loaded, and the chime where it fails", async () => {
  setOrderSound('https://dosya.test/zil.mp3')
  startAlertAlarm('order', ['order-1'])
  expect(heard()).toBe('order')
  TestSoundFile.readyState = 4
  await vi.advanceTimersByTimeAsync(2500)
  expect([heard(), TestSoundFile.play.mock.calls.length]).toEqual(['', 1])
  TestSoundFile.play.mockRejectedValueOnce(new DOMException('', 'NotSupportedError'))
  await vi.advanceTimersByTimeAsync(2500)
  expect(heard()).toBe('order')
})
