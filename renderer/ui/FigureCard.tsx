import type { ReactNode } from 'react'
import { KeyFigure } from './KeyFigure'

const TONES = {
  plain: 'border-line bg-surface',
  red: 'border-transparent bg-red-soft text-red-ink',
  amber: 'border-transparent bg-amber-soft text-amber-ink',
  green: 'border-transparent bg-green-soft text-green-ink',
  indigo: 'border-transparent bg-indigo-soft text-indigo-ink',
}

interface FigureCardProps {
  label: string
  value: ReactNode
  tone?: keyof typeof TONES
  note?: ReactNode
  onClick?: () => void
}

/** A key figure of one record. */
export function FigureCard({ label, value, tone = 'plain', note, onClick }: FigureCardProps) {
  const Card = onClick ? 'button' : 'div'
  return (
    <Card
      type={onClick && 'button'}
      className={`flex flex-col rounded-lg border p-4 text-left ${onClick ? 'hover:shadow-raised' : ''} ${TONES[tone]}`}
      onClick={onClick}
    >
      <span className={`text-sm ${tone === 'plain' ? 'text-faint' : ''}`}>{label}</span>
      <KeyFigure value={value} size="text-xl" />
      {note && <span className="mt-1 text-sm">{note}</span>}
    </Card>
  )
}
