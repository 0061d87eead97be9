import type { ReactNode } from 'react'

/** One fact of a description list. */
export const LabeledValue = ({ label, value }: { label: string; value: ReactNode }) => (
  <div>
    <dt className="text-faint text-xs uppercase">{label}</dt>
    <dd className="wrap-anywhere tabular-nums">{value}</dd>
  </div>
)
