import type { ReactNode } from 'react'

/** A line of a card's `dl`. */
export const CardRow = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="flex min-h-6 items-center justify-between gap-3">
    <dt className="text-faint">{label}</dt>
    <dd className="font-medium tabular-nums">{children}</dd>
  </div>
)
