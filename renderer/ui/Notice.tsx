import type { ReactNode } from 'react'
import { type BadgeTone, toneClass } from './ToneBadge'

interface NoticeProps {
  tone: BadgeTone
  title?: string
  /** Read out when it comes: an alert at once, for what nobody may miss. */
  role?: 'status' | 'alert'
  className?: string
  children?: ReactNode
}

/** What somebody has to know before they go on. Line breaks stay. */
export const Notice = ({ tone, title, role, className = '', children }: NoticeProps) => (
  <div role={role} className={`whitespace-pre-line rounded-md px-4 py-3 wrap-anywhere ${toneClass(tone)} ${className}`}>
    {title && <strong className="block">{title}</strong>}
    {children}
  </div>
)
