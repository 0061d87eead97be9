import type { ReactNode } from 'react'

const TONES = {
  gray: 'bg-gray-soft text-gray-ink',
  red: 'bg-red-soft text-red-ink',
  amber: 'bg-amber-soft text-amber-ink',
  green: 'bg-green-soft text-green-ink',
  blue: 'bg-blue-soft text-blue-ink',
  indigo: 'bg-indigo-soft text-indigo-ink',
  orange: 'bg-orange-soft text-orange-ink',
  purple: 'bg-purple-soft text-purple-ink',
  pink: 'bg-pink-soft text-pink-ink',
  teal: 'bg-teal-soft text-teal-ink',
  sky: 'bg-sky-soft text-sky-ink',
}

export type BadgeTone = keyof typeof TONES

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
    className={`inline-flex items-center gap-1 px-2 py-0.5 text-xs font-medium ${wrap ? 'rounded-lg wrap-anywhere' : 'rounded-full whitespace-nowrap'} ${TONES[tone]} ${className}`}
  >
    {children}
  </span>
)

type PillTable<Value extends string | number> = Record<Value, readonly [tone: BadgeTone, label: string]>

/**
 * The badge of a status from its one table: `const OrderStatusBadge = statusPill({ [OrderStatus.Draft]: ['gray', 'Taslak'], … })`.
 * The server may send a value that the table doesn't know yet.
 */
export function statusPill<Value extends string | number>(
  table: PillTable<Value>,
  unknownLabel = (value: string | number) => `Bilinmiyor (${value})`,
) {
  const entries: Partial<Record<string | number, readonly [BadgeTone, string]>> = table
  return ({ value, label }: { value: string | number; label?: string }) => {
    const [tone, ownLabel] = entries[value] ?? ['gray', unknownLabel(value)]
    return <ToneBadge tone={tone}>{label?.trim() || ownLabel}</ToneBadge>
  }
}
