import type { ReactNode } from 'react'

const TONES = {
  gray: 'bg-gray-soft text-gray-ink',
  red: 'bg-red-soft text-red-ink',
  amber: 'bg-amber-soft text-amber-ink',
  /** Paler than the others: most records of a list are fine, and must not draw attention away from the rest. */
  green: 'bg-green-pale text-green-ink',
  blue: 'bg-blue-soft text-blue-ink',
  indigo: 'bg-indigo-soft text-indigo-ink',
  orange: 'bg-orange-soft text-orange-ink',
  purple: 'bg-purple-soft text-purple-ink',
  pink: 'bg-pink-soft text-pink-ink',
  teal: 'bg-teal-soft text-teal-ink',
  sky: 'bg-sky-soft text-sky-ink',
}

export type BadgeTone = keyof typeof TONES

/** The colours of a badge, for other elements. */
export const toneClass = (tone: BadgeTone) => TONES[tone]

interface ToneBadgeProps {
  tone: BadgeTone
  children: ReactNode
  title?: string
  /** Breaks a long label inside a narrow cell. */
  wrap?: boolean
  className?: string
}

export const ToneBadge = ({ tone, children, title, wrap = false, className = '' }: ToneBadgeProps) => (
  <span
    title={title}
    className={`inline-flex items-center gap-1 px-2 py-0.5 font-normal text-xs ${wrap ? 'rounded-lg wrap-anywhere' : 'rounded-full whitespace-nowrap'} ${TONES[tone]} ${className}`}
  >
    {children}
  </span>
)

const DOTS: Record<BadgeTone, string> = {
  gray: 'bg-gray',
  red: 'bg-red',
  amber: 'bg-amber',
  green: 'bg-green',
  blue: 'bg-blue',
  indigo: 'bg-indigo',
  orange: 'bg-orange',
  purple: 'bg-purple',
  pink: 'bg-pink',
  teal: 'bg-teal',
  sky: 'bg-sky',
}

export const ToneDot = ({ tone, className = '' }: { tone: BadgeTone; className?: string }) => (
  <span
    aria-hidden
    className={`inline-block size-2 shrink-0 rounded-full in-data-[appearance=dark]:brightness-150 ${DOTS[tone]} ${className}`}
  />
)

type PillTable<Value extends string | number> = Record<Value, readonly [tone: BadgeTone, label: string]>

const unknownValue = (value: string | number) => `Bilinmiyor (${value})`

/** Reads a table of tones and labels. The server may send a value that the table doesn't know yet. */
export function styleIn<Value extends string | number>(table: PillTable<Value>, unknownLabel = unknownValue) {
  const entries: Partial<Record<string | number, readonly [BadgeTone, string]>> = table
  return (value: string | number) => {
    const [tone, label] = entries[value] ?? ['gray' as const, unknownLabel(value)]
    return { tone, label }
  }
}

interface PillOptions {
  unknownLabel?: (value: string | number) => string
  hasDot?: boolean
  /** For long labels in narrow cells. */
  wraps?: boolean
}

/** Creates the badge of a status: `const OrderBadge = statusPill({ [OrderStatus.Draft]: ['gray', 'Taslak'], … })`. */
export function statusPill<Value extends string | number>(
  table: PillTable<Value>,
  { unknownLabel, hasDot = false, wraps }: PillOptions = {},
) {
  const styleOf = styleIn(table, unknownLabel)
  return ({ value, label }: { value: string | number; label?: string | null }) => {
    const style = styleOf(value)
    return (
      <ToneBadge tone={style.tone} wrap={wraps}>
        {hasDot && <ToneDot tone={style.tone} />}
        {label?.trim() || style.label}
      </ToneBadge>
    )
  }
}

/** A `statusPill` whose labels have a table of their own, because lists and filters read them too. */
export function labelledPill<Value extends number>(
  labels: Record<Value, string>,
  tones: Record<Value, BadgeTone>,
  options?: PillOptions,
) {
  const table: Record<number, readonly [BadgeTone, string]> = {}
  for (const value in labels) table[value] = [tones[value], labels[value]]
  return statusPill(table, options)
}
