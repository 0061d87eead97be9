import type { ReactNode } from 'react'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { Panel } from '@/ui/Panel'

interface FactsProps {
  title: string
  /** What isn't there is left out. */
  rows: Readonly<Record<string, ReactNode>>
  children?: ReactNode
}

const isThere = (value: ReactNode) => value != null && value !== false && value !== ''

/** Some of what is known of an order, a courier …, under a heading. */
export const Facts = ({ title, rows, children }: FactsProps) => (
  <Panel title={title}>
    {Object.entries(rows).map(
      ([label, value]) => isThere(value) && <KeyValueRow key={label} label={label} value={value} />,
    )}
    {children}
  </Panel>
)

/** As it was typed, with its lines. */
export const longText = (text: string | null | undefined) =>
  text?.trim() && <span className="whitespace-pre-line">{text.trim()}</span>

/** In red: it is taken from what the order brings. */
export const spent = (amount: string) => <span className="text-red-ink">{amount}</span>
