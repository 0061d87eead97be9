import { type ReactNode, useEffect, useId } from 'react'
import { lockBodyScroll } from './bodyScroll'
import { DialogLayer } from './DialogLayer'
import { CloseCross } from './Modal'

interface SidePanelProps {
  title: string
  /** The panel's accessible name, for a title that only names the record's owner. */
  name?: string
  /** Under the title. */
  subtitle?: ReactNode
  onClose: () => void
  children: ReactNode
}

/** A dialog at the right edge, as high as the window, for a closer look at something in the page. */
export function SidePanel({ title, name, subtitle, onClose, children }: SidePanelProps) {
  const titleId = useId()
  useEffect(lockBodyScroll, [])
  return (
    <DialogLayer level={50} onKey={key => key === 'Escape' && onClose()} onBackdropClick={onClose}>
      <div
        role="dialog"
        aria-modal="true"
        aria-label={name}
        aria-labelledby={name ? undefined : titleId}
        className="absolute inset-y-0 right-0 flex w-full max-w-xl flex-col bg-raised shadow-dialog"
      >
        <header className="border-b border-line py-4 pr-16 pl-6 wrap-anywhere">
          <h2 id={titleId} className="font-semibold text-lg">
            {title}
          </h2>
          {subtitle}
        </header>
        <div className="min-h-0 flex-1 overflow-y-auto p-6">{children}</div>
        <CloseCross onClose={onClose} />
      </div>
    </DialogLayer>
  )
}
