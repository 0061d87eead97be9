import type { ReactNode } from 'react'

interface RecordCardProps {
  isActive: boolean
  className?: string
  children: ReactNode
}

/** One record in a list of cards. A passive record is paler, but stays readable. */
export const RecordCard = ({ isActive, className = '', children }: RecordCardProps) => (
  <li
    className={`relative flex flex-col rounded-lg border border-line p-4 ${isActive ? 'bg-surface shadow-card' : 'bg-sunken text-muted'} ${className}`}
  >
    {children}
  </li>
)

/** A line of a card's `dl`. */
export const CardRow = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="flex min-h-6 items-center justify-between gap-3">
    <dt className="text-faint">{label}</dt>
    <dd className="font-medium tabular-nums">{children}</dd>
  </div>
)
