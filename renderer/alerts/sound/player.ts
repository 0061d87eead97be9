import { readLocal } from '@/utils/localStore'
import type { AlarmSound } from './alarmState'

/** Seconds from the start of the sound, and hertz. */
interface Tone {
  at: number
  length: number
  frequency: number
}

const repeated = (starts: readonly number[], tones: readonly Tone[]) =>
  starts.flatMap(start => tones.map(tone => ({ ...tone, at: start + tone.at })))

const PATTERNS: Record<AlarmSound, { tones: readonly Tone[]; peak: number }> = {
  call: {
    tones: repeated(
      [0, 0.4, 0.8],
      [
        { at: 0, length: 0.14, frequency: 880 },
        { at: 0.16, length: 0.14, frequency: 660 },
      ],
    ),
    peak: 0.32,
  },
  order: {
    tones: repeated(
      [0, 0.45],
      [
        { at: 0, length: 0.12, frequency: 523 },
        { at: 0.13, length: 0.12, frequency: 659 },
        { at: 0.26, length: 0.16, frequency: 784 },
      ],
    ),
    peak: 1,
  },
}

const BEEP: readonly Tone[] = [
  { at: 0, length: 0.12, frequency: 660 },
  { at: 0.13, length: 0.16, frequency: 880 },
]
const BEEP_PEAK = 0.22
const BEEP_MIN_GAP_MS = 700

/** Swells and fades each tone: cut off sharply it would crackle. */
function schedule(context: AudioContext, tones: readonly Tone[], peak: number): OscillatorNode[] {
  return tones.map(({ at, length, frequency }) => {
    const start = context.currentTime + at
    const volume = context.createGain()
    volume.gain.setValueAtTime(0.0001, start)
    volume.gain.exponentialRampToValueAtTime(peak, start + 0.01)
    volume.gain.exponentialRampToValueAtTime(0.001, start + length)
    const tone = context.createOscillator()
    tone.frequency.value = frequency
    tone.connect(volume).connect(context.destination)
    tone.onended = () => volume.disconnect()
    tone.start(start)
    tone.stop(start + length + 0.02)
    return tone
  })
}

function createContext(): AudioContext | undefined {
  try {
    return new AudioContext()
  } catch {
    // A computer without any sound device.
    return undefined
  }
}

export const ALERT_MUTE_KEY = 'restoAlertsMuted'

let beepContext: AudioContext | undefined
let lastBeepAt = Number.NEGATIVE_INFINITY

/** Plays one short beep for a new chat message. Returns whether it sounded. */
export function playAlertBeep(): boolean {
  if (readLocal(ALERT_MUTE_KEY) === 'true' || performance.now() - lastBeepAt < BEEP_MIN_GAP_MS) return false
  beepContext ??= createContext()
  if (beepContext?.state !== 'running') {
    beepContext?.resume().catch(() => {})
    return false
  }
  schedule(beepContext, BEEP, BEEP_PEAK)
  lastBeepAt = performance.now()
  return true
}

/** True when a newer ring or `silence` has stopped the file. */
const wasStopped = (error: unknown) => error instanceof DOMException && error.name === 'AbortError'

interface PlayerOptions {
  /** The sound that must play now. Null for silence. */
  wanted: () => AlarmSound | null
  /** Called with true while the browser allows no sound, because the user hasn't touched the page yet. */
  onBlocked: (isBlocked: boolean) => void
}

/** Plays the alarm, one ring at a time. */
export function createPlayer({ wanted, onBlocked }: PlayerOptions) {
  let context: AudioContext | undefined
  let tones: OscillatorNode[] = []
  let isResuming = false
  let file: HTMLAudioElement | undefined

  const silence = () => {
    for (const tone of tones) tone.stop()
    tones = []
    if (!file) return
    file.pause()
    file.currentTime = 0
  }

  const playTones = () => {
    const sound = wanted()
    if (!sound) return
    context ??= createContext()
    if (context?.state === 'running') {
      silence()
      tones = schedule(context, PATTERNS[sound].tones, PATTERNS[sound].peak)
      onBlocked(false)
    } else if (isResuming || !context) onBlocked(true)
    else void resume(context)
  }

  /** The browser resumes only after the user has touched the page, and keeps the promise pending until then. */
  const resume = async (sleeping: AudioContext) => {
    isResuming = true
    try {
      await sleeping.resume()
      if (sleeping.state === 'running') playTones()
    } catch {
      onBlocked(true)
    } finally {
      isResuming = false
    }
  }

  const playFile = async (loaded: HTMLAudioElement) => {
    silence()
    try {
      await loaded.play()
      onBlocked(false)
    } catch (error) {
      if (!wasStopped(error)) playTones()
    }
  }

  return {
    silence,
    ring() {
      if (file?.error) file.load()
      if (wanted() === 'order' && file?.readyState === HTMLMediaElement.HAVE_ENOUGH_DATA) void playFile(file)
      else playTones()
    },
    /** Plays one ring for a user who tests the sound. False when the business's own sound can't be played. */
    async tryOut(): Promise<boolean> {
      if (!file) {
        playTones()
        return true
      }
      silence()
      return file.play().then(
        () => true,
        error => wasStopped(error),
      )
    },
    /** The business's own sound for orders. Until it has loaded, or if loading fails, the chime plays. */
    setOrderSound(address: string | null | undefined) {
      file?.pause()
      file = address?.trim() ? new Audio(address.trim()) : undefined
    },
    /** Returns whether sound is possible now. Browsers may refuse it unless the user is pressing a key or button. */
    async unlock(): Promise<boolean> {
      context ??= createContext()
      if (!context) return true
      await context.resume().catch(() => {})
      return context.state === 'running'
    },
    close() {
      silence()
      context?.close().catch(() => {})
      context = file = undefined
    },
  }
}
