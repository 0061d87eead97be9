import type { ReactNode } from 'react'

interface KeyValueRowProps {
  label: string
  /** Shown as "-" if it is missing; 0 is a value. */
  value: ReactNode
  /** For identifiers, references and IBANs. */
  mono?: boolean
}

/** One line of a record's details. */
export const KeyValueRow = ({ label, value, mono = false }: KeyValueRowProps) => (
  <div className="flex flex-col gap-x-4 border-b border-line py-2 last:border-b-0 cw-sm:flex-row">
    <span className="w-44 shrink-0 text-sm text-faint">{label}</span>
    <span className={`min-w-0 wrap-anywhere ${mono ? 'font-mono' : ''}`}>{value ?? '-'}</span>
  </div>
)
