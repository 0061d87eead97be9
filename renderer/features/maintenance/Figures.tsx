import type { ReactNode } from 'react'

/** Small figures side by side. */
export const Figures = ({ children }: { children: ReactNode }) => (
  <dl className="flex flex-wrap gap-x-6 gap-y-3">{children}</dl>
)

interface FigureProps {
  label: string
  value: ReactNode
  /** Class for the colour of the value. */
  tone?: string
}

export const Figure = ({ label, value, tone = '' }: FigureProps) => (
  <div className="flex min-w-20 flex-1 flex-col-reverse justify-end">
    <dt className="text-faint text-xs">{label}</dt>
    <dd className={`whitespace-nowrap font-bold text-lg tabular-nums ${tone}`}>{value}</dd>
  </div>
)
