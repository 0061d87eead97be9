import type { ReactNode } from 'react'

interface FactBoxProps {
  label: string
  /** Shown as "-" if it is missing. */
  value: ReactNode
  /** For identifiers. */
  mono?: boolean
}

/** One of a record's facts in a `<dl>` grid: its name above its value. */
export const FactBox = ({ label, value, mono = false }: FactBoxProps) => (
  <div className="rounded-md bg-sunken px-4 py-3">
    <dt className="text-faint text-sm">{label}</dt>
    <dd className={`wrap-anywhere ${mono ? 'font-mono' : 'font-semibold'}`}>{value || '-'}</dd>
  </div>
)
