/*
 * Renders a label and its value as a `dt` and `dd` pair, so the caller has to supply the
 * surrounding `dl`.
 */
import type { ReactNode } from 'react'

interface LabeledValueProps {
  label: string
  value: ReactNode
  className?: string
}

/** One fact of a description list. */
export const LabeledValue = ({ label, value, className }: LabeledValueProps) => (
  <div className={className}>
    <dt className="text-faint text-xs uppercase">{label}</dt>
    <dd className="wrap-anywhere tabular-nums">{value}</dd>
  </div>
)
