import { create } from 'zustand'
import { useAuthStore } from '@/services/session'
import { isHexColor } from '@/utils/colors'

/** The colours of a business's mode screens: light or dark ink, and a background on which that ink is readable. */

export type ModeAppearance = 'dark' | 'light'

interface AppearanceLook {
  label: string
  presetsTitle: string
  ink: Rgb
  /** Backgrounds to choose from by name; the first is the default. */
  presets: Readonly<Record<string, string>>
  advice: string
}

type Rgb = readonly [red: number, green: number, blue: number]

export const MODE_APPEARANCES: Readonly<Record<ModeAppearance, AppearanceLook>> = {
  dark: {
    label: 'Koyu',
    presetsTitle: 'Hazır Koyu Tonlar',
    ink: [255, 255, 255],
    presets: {
      'Varsayılan Şarap': '#331e2e',
      'Gece Moru': '#241740',
      'Koyu Mor': '#201540',
      Menekşe: '#2c1a52',
      İndigo: '#1e1b4b',
      'Panel Moru': '#1a1a2e',
      'Gece Mavisi': '#0f172a',
      'Derin Lacivert': '#0b1220',
      Denim: '#0c2340',
      Petrol: '#10233f',
      Zümrüt: '#0a2e33',
      Kömür: '#111827',
      Grafit: '#18181b',
      Bordo: '#3f0d1f',
      Kahve: '#2b1508',
    },
    advice: 'Daha koyu bir renk seçin ya da "Açık" görünüme geçin.',
  },
  light: {
    label: 'Açık',
    presetsTitle: 'Hazır Açık Tonlar',
    ink: [2, 6, 23],
    presets: {
      'Varsayılan Pudra': '#f5eef2',
      'Kar Beyazı': '#f8fafc',
      Duman: '#f1f5f9',
      Gümüş: '#e2e8f0',
      'Kırık Beyaz': '#faf7f2',
      Kum: '#f3eee4',
      Lavanta: '#ede9fe',
      Leylak: '#f3e8ff',
      'Buz Mavisi': '#e0f2fe',
      'Gök Mavisi': '#dbeafe',
      Nane: '#dcfce7',
      'Deniz Köpüğü': '#ccfbf1',
      Limon: '#fef9c3',
      Şeftali: '#ffedd5',
      Gül: '#ffe4e6',
    },
    advice: 'Daha açık bir renk seçin ya da "Koyu" görünüme geçin.',
  },
}

export const defaultModeBackground = (appearance: ModeAppearance) =>
  Object.values(MODE_APPEARANCES[appearance].presets)[0] ?? ''

const GRADIENT = /^linear-gradient\(([^()]*)\)$/i
const GRADIENT_LINE = /^(?:-?\d+(?:\.\d+)?deg|to\s+(?:top|bottom|left|right)(?:\s+(?:top|bottom|left|right))?)$/i
const GRADIENT_STOP = /^#(?:[\da-f]{3}|[\da-f]{6})(?:\s+-?\d+(?:\.\d+)?%){0,2}$/i
const MAX_COLOR_LENGTH = 240

function isPlainGradient(text: string) {
  const parts =
    GRADIENT.exec(text)?.[1]
      ?.split(',')
      .map(part => part.trim()) ?? []
  const stops = GRADIENT_LINE.test(parts[0] ?? '') ? parts.slice(1) : parts
  return stops.length >= 2 && stops.every(stop => GRADIENT_STOP.test(stop))
}

/** A hex colour or a plain linear gradient, ready for the page's styles; null for anything else. */
export function normalizeModeColor(value: unknown): string | null {
  const text = typeof value === 'string' ? value.trim() : ''
  if (text.length > MAX_COLOR_LENGTH) return null
  if (isHexColor(text)) return text.toLowerCase()
  return isPlainGradient(text) ? text : null
}

export function normalizeThemeAppearance(value: unknown): ModeAppearance | null {
  const text = typeof value === 'string' ? value.trim().toLowerCase() : ''
  return text === 'dark' || text === 'light' ? text : null
}

function colorStops(background: string): Rgb[] {
  const parts = isHexColor(background) ? [background] : (GRADIENT.exec(background)?.[1]?.split(',') ?? [])
  return parts.flatMap(part => {
    const digits = /#([\da-f]{6}|[\da-f]{3})(?![\da-f])/i.exec(part)?.[1]
    return digits ? [toRgb(digits)] : []
  })
}

const toSixDigits = (digits: string) => (digits.length === 3 ? digits.replace(/./g, '$&$&') : digits)

function toRgb(digits: string): Rgb {
  const value = Number.parseInt(toSixDigits(digits), 16)
  return [value >> 16, (value >> 8) & 255, value & 255]
}

function linearLight(channel: number) {
  const part = channel / 255
  return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
}

/** Relative luminance and contrast ratio as WCAG 2 defines them. */
const relativeLuminance = ([red, green, blue]: Rgb) =>
  0.2126 * linearLight(red) + 0.7152 * linearLight(green) + 0.0722 * linearLight(blue)

function contrastRatio(a: Rgb, b: Rgb) {
  const lights = [relativeLuminance(a), relativeLuminance(b)]
  return (Math.max(...lights) + 0.05) / (Math.min(...lights) + 0.05)
}

const CONTRAST_RECOMMENDED = 4.5
const CONTRAST_MINIMUM = 3

interface ContrastCheck {
  warning: string | null
  /** Text would be unreadable on such a background, so it is never saved. */
  blocked: boolean
}

/** Checks the contrast between a background, at its worst place, and the ink of the appearance. */
export function checkModeContrast(background: string, appearance: ModeAppearance): ContrastCheck {
  const { ink, advice } = MODE_APPEARANCES[appearance]
  const ratio = Math.min(...colorStops(background).map(color => contrastRatio(color, ink)))
  const blocked = ratio < CONTRAST_MINIMUM
  if (ratio >= CONTRAST_RECOMMENDED) return { warning: null, blocked }
  const shown = `kontrast ${Math.round(ratio * 10) / 10}:1`
  const fault = blocked
    ? `yazılar OKUNAMAZ (${shown}, en az ${CONTRAST_MINIMUM}:1 gerekir)`
    : `yazılar zor okunabilir (${shown}, önerilen en az ${CONTRAST_RECOMMENDED}:1)`
  return { warning: `Bu arka planda ${fault}. ${advice}`, blocked }
}

export interface ModeTheme {
  appearance: ModeAppearance
  background: string
}

/** Choices that the owner is trying out: shown on every mode screen of this computer, and not yet saved. */
interface ThemePreview {
  color: string | null
  appearance: ModeAppearance | null
}

const NO_PREVIEW: ThemePreview = { color: null, appearance: null }

const useModeThemePreview = create<ThemePreview>()(() => NO_PREVIEW)

export const previewModeTheme = (choice: Partial<ThemePreview>) => useModeThemePreview.setState(choice)

export const clearModeThemePreview = () => useModeThemePreview.setState(NO_PREVIEW)

export function resolveModeTheme(saved: { color: unknown; appearance: unknown }, preview = NO_PREVIEW): ModeTheme {
  const appearance = preview.appearance ?? normalizeThemeAppearance(saved.appearance) ?? 'dark'
  const background = preview.color ?? normalizeModeColor(saved.color) ?? defaultModeBackground(appearance)
  return { appearance, background }
}

/** The theme as the business saved it. */
export function useSavedModeTheme() {
  const color = useAuthStore(session => session.tenant?.modeBackgroundColor)
  const appearance = useAuthStore(session => session.tenant?.modeThemeAppearance)
  return { color, appearance }
}

/** The theme that mode screens show: the saved one with the choices that the owner is trying out. */
export const useModeBackground = () => resolveModeTheme(useSavedModeTheme(), useModeThemePreview())

/** The background for a colour field, which supports neither gradients nor three-digit colours. */
export const pickerColor = ({ background, appearance }: ModeTheme) =>
  `#${toSixDigits((isHexColor(background) ? background : defaultModeBackground(appearance)).slice(1))}`

declare module 'react' {
  interface CSSProperties {
    '--mode-solid'?: string
  }
}

/** Gives an element, and every screen inside it, the look of the business mode. */
export const modeLook = ({ appearance, background }: ModeTheme) => ({
  'data-appearance': appearance,
  style: { background, '--mode-solid': /#[\da-f]+/i.exec(background)?.[0] },
})
