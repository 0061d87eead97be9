import type { ReactNode } from 'react'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { Panel } from '@/ui/Panel'

interface FactsProps {
  title: string
  /** By label. Rows without a value are left out. */
  rows: Readonly<Record<string, ReactNode>>
  children?: ReactNode
}

const isThere = (value: ReactNode) => value != null && value !== false && value !== ''

/** Facts about an order, a courier and the like, under a heading. */
export const Facts = ({ title, rows, children }: FactsProps) => (
  <Panel title={title}>
    {Object.entries(rows).map(
      ([label, value]) => isThere(value) && <KeyValueRow key={label} label={label} value={value} />,
    )}
    {children}
  </Panel>
)

/** Typed text with its line breaks. */
export const longText = (text: string | null | undefined) =>
  text?.trim() && <span className="whitespace-pre-line">{text.trim()}</span>

/** Shows an amount in red, because it reduces the order's profit. */
export const deduction = (amount: string) => <span className="text-red-ink">{amount}</span>
