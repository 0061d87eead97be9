/*
 * Lays out a page's title, optional subtitle and actions in one row, which wraps when the width is
 * too small for all of them.
 */
import type { ReactNode } from 'react'

interface PageHeaderProps {
  title: string
  subtitle?: string
  /** The page's actions, at the right. */
  children?: ReactNode
}

export const PageHeader = ({ title, subtitle, children }: PageHeaderProps) => (
  <header className="mb-4 flex min-h-10 flex-wrap items-center gap-3">
    <div className="min-w-0 flex-1 basis-40">
      <h1 className="font-semibold text-2xl">{title}</h1>
      {subtitle && <p className="mt-1 text-muted">{subtitle}</p>}
    </div>
    {children}
  </header>
)
