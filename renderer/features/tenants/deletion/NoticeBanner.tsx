/*
 * Defines the outcome of an action as a tone and a text, and shows it as a banner that can be
 * closed. `mailNotice` builds such an outcome from the server's answer about a confirmation mail.
 */
import { X } from 'lucide-react'
import type { ConfirmationMail } from '@/services/api/accountDeletionRequests'
import { IconButton } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import type { BadgeTone } from '@/ui/ToneBadge'

export interface Outcome {
  tone: 'success' | 'warning' | 'error'
  text: string
}

/**
 * `satisfies` makes the compiler ask for a badge tone for each outcome tone, while the literal
 * values keep their narrow types.
 */
const TONES = { success: 'green', warning: 'amber', error: 'red' } satisfies Record<Outcome['tone'], BadgeTone>

/** A message from the server replaces `text`. */
export const mailNotice = ({ verificationEmailSent, message }: ConfirmationMail, text: string): Outcome => ({
  tone: verificationEmailSent ? 'success' : 'warning',
  text: message?.trim() || text,
})

/**
 * An error gets the role 'alert', which screen readers announce at once; 'status' waits for a
 * pause.
 */
export const NoticeBanner = ({ tone, text, onClose }: Outcome & { onClose: () => void }) => (
  <Notice tone={TONES[tone]} role={tone === 'error' ? 'alert' : 'status'} className="mb-4 flex items-center gap-3">
    <p className="mr-auto min-w-0 wrap-anywhere">{text}</p>
    <IconButton icon={X} label="Kapat" className="text-current" onClick={onClose} />
  </Notice>
)
