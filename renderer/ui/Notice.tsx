import type { ReactNode } from 'react'
import { type BadgeTone, toneClass } from './ToneBadge'

interface NoticeProps {
  tone: BadgeTone
  title?: string
  /** Makes screen readers read the notice when it appears. An `alert` interrupts them: only for urgent notices. */
  role?: 'status' | 'alert'
  className?: string
  children?: ReactNode
}

/** Information that the user needs before going on. Line breaks are kept. */
export const Notice = ({ tone, title, role, className = '', children }: NoticeProps) => (
  <div role={role} className={`whitespace-pre-line rounded-md px-4 py-3 wrap-anywhere ${toneClass(tone)} ${className}`}>
    {title && <strong className="block">{title}</strong>}
    {children}
  </div>
)
