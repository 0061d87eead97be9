import { X } from 'lucide-react'
import type { ConfirmationMail } from '@/services/api/accountDeletionRequests'
import { IconButton } from '@/ui/Button'
import { type BadgeTone, toneClass } from '@/ui/ToneBadge'

export interface Notice {
  tone: 'success' | 'warning' | 'error'
  text: string
}

const TONES = { success: 'green', warning: 'amber', error: 'red' } satisfies Record<Notice['tone'], BadgeTone>

/** The server's own words win. */
export const mailNotice = ({ verificationEmailSent, message }: ConfirmationMail, text: string): Notice => ({
  tone: verificationEmailSent ? 'success' : 'warning',
  text: message?.trim() || text,
})

export const NoticeBanner = ({ tone, text, onClose }: Notice & { onClose: () => void }) => (
  <div
    role={tone === 'error' ? 'alert' : 'status'}
    className={`mb-4 flex items-center gap-3 rounded-md px-4 py-2 ${toneClass(TONES[tone])}`}
  >
    <p className="mr-auto min-w-0 wrap-anywhere">{text}</p>
    <IconButton icon={X} label="Kapat" className="text-current" onClick={onClose} />
  </div>
)
