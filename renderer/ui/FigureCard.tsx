import type { ReactNode } from 'react'
import { KeyFigure } from './KeyFigure'
import { type BadgeTone, toneClass } from './ToneBadge'

interface FigureCardProps {
  label: string
  value: ReactNode
  /** Colours the figure. */
  tone?: BadgeTone
  /** Colours the whole card, for a figure that must not be overlooked. */
  isTinted?: boolean
  note?: ReactNode
  onClick?: () => void
}

/** A key figure of one record. */
export function FigureCard({ label, value, tone, isTinted, note, onClick }: FigureCardProps) {
  const Card = onClick ? 'button' : 'div'
  const hasTint = isTinted && tone
  return (
    <Card
      type={onClick && 'button'}
      className={`flex flex-col rounded-lg border p-4 text-left ${onClick ? 'hover:shadow-raised' : ''} ${tone ? toneClass(tone) : ''} ${hasTint ? 'border-current/30' : 'border-line bg-surface!'}`}
      onClick={onClick}
    >
      <span className={`text-sm ${hasTint ? '' : 'text-faint'}`}>{label}</span>
      <KeyFigure value={value} size="text-xl" />
      {note && <span className={`mt-1 text-sm ${hasTint ? '' : 'text-ink'}`}>{note}</span>}
    </Card>
  )
}
