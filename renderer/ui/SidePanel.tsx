import { X } from 'lucide-react'
import { type ReactNode, useEffect, useId } from 'react'
import { IconButton } from './Button'
import { lockBodyScroll } from './bodyScroll'
import { DialogLayer } from './DialogLayer'

interface SidePanelProps {
  title: string
  /** The panel's accessible name, where the title says whose it is. */
  name?: string
  /** Under the title. */
  subtitle?: ReactNode
  /** Whether Escape and a click beside the panel close it. */
  dismissible?: boolean
  onClose: () => void
  children: ReactNode
}

/** A look at something, at the right edge and as high as the window, over the page that it belongs to. */
export function SidePanel({ title, name, subtitle, dismissible = true, onClose, children }: SidePanelProps) {
  const titleId = useId()
  const dismiss = dismissible ? onClose : undefined
  useEffect(lockBodyScroll, [])
  return (
    <DialogLayer level={50} onKey={key => key === 'Escape' && dismiss?.()} onBackdropClick={dismiss}>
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
        <IconButton icon={X} label="Kapat" className="absolute top-2 right-3 size-11" onClick={onClose} />
      </div>
    </DialogLayer>
  )
}
