import type { ReactNode } from 'react'

interface PanelProps {
  title: ReactNode
  /** Explains the content, under the title. */
  note?: string
  /** At the right of the title. */
  actions?: ReactNode
  /** Stands in place of the content: `empty={rows.length === 0 && 'Henüz satış yok'}`. */
  empty?: string | false
  className?: string
  children?: ReactNode
}

/** A titled part of a page. */
export const Panel = ({ title, note, actions, empty, className = '', children }: PanelProps) => (
  <section
    className={`min-w-0 rounded-lg border border-line bg-surface p-4 has-[>form]:max-w-240 print:break-inside-avoid ${className}`}
  >
    <div className="mb-3 flex flex-wrap items-center gap-2">
      <h2 className="mr-auto min-w-0 font-semibold text-lg">{title}</h2>
      {actions}
      {note && <p className="w-full text-faint text-sm">{note}</p>}
    </div>
    {empty ? <p className="py-6 text-center text-faint">{empty}</p> : children}
  </section>
)
