import type { ReactNode } from 'react'

/** The average width of a bold character in em, with some reserve. */
const SIGN_WIDTH = 0.72
const LONGEST_FIGURE = 20

interface KeyFigureProps {
  value: ReactNode
  /** The size of a figure that has room. */
  size?: string
  className?: string
}

/** The value of a tile. A figure shrinks instead of breaking: half an amount reads like another amount. */
export function KeyFigure({ value, size = 'text-2xl/8', className = '' }: KeyFigureProps) {
  const text = typeof value === 'string' || typeof value === 'number' ? String(value) : ''
  const isFigure = /\d/.test(text) && text.length <= LONGEST_FIGURE
  const fontSize = isFigure ? `min(1em, ${100 / (text.length * SIGN_WIDTH)}cqi)` : undefined
  return (
    <span className={`@container col-span-full mt-1 block ${size}`}>
      <span
        className={`block font-bold tabular-nums ${isFigure ? 'whitespace-nowrap' : 'wrap-anywhere'} ${className}`}
        style={{ fontSize }}
      >
        {value}
      </span>
    </span>
  )
}
