/*
 * Lays out the catalogue: `Section` is a titled grid with two columns from the `cw-md` width on,
 * and `Example` is one cell of it under its name.
 */
import type { ReactNode } from 'react'

export const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="mb-10">
    <h2 className="mb-4 border-b border-line pb-2 text-xl font-semibold">{title}</h2>
    <div className="grid items-start gap-6 cw-md:grid-cols-2">{children}</div>
  </section>
)

interface ExampleProps {
  /** The name to import. */
  name: string
  /**
   * Spans both columns, so it has no effect below `cw-md`.
   */
  wide?: boolean
  children: ReactNode
}

export const Example = ({ name, wide = false, children }: ExampleProps) => (
  <div className={`min-w-0 ${wide ? 'cw-md:col-span-2' : ''}`}>
    <h3 className="mb-2 font-mono text-xs text-faint">{name}</h3>
    {children}
  </div>
)
