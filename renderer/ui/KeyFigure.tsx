import type { ReactNode } from 'react'

/** Of a bold sign on the average, in parts of its size, with some room to spare. */
const SIGN_WIDTH = 0.72
const LONGEST_FIGURE = 20

/** What a tile tells. A figure never breaks, since half an amount reads like another one: it gets smaller where it must. */
export function KeyFigure({ value, className = '' }: { value: ReactNode; className?: string }) {
  const text = typeof value === 'string' || typeof value === 'number' ? String(value) : ''
  const isFigure = /\d/.test(text) && text.length <= LONGEST_FIGURE
  const fontSize = isFigure ? `min(var(--text-2xl), ${100 / (text.length * SIGN_WIDTH)}cqi)` : undefined
  return (
    <span className="@container col-span-full mt-1 block">
      <span
        className={`block text-2xl/8 font-bold tabular-nums ${isFigure ? 'whitespace-nowrap' : 'wrap-anywhere'} ${className}`}
        style={{ fontSize }}
      >
        {value}
      </span>
    </span>
  )
}
