import { Eye } from 'lucide-react'
import { useAuthStore } from '@/services/session'

const TEXT = 'Salt görüntüleme'
const EXPLANATION = `${TEXT} — Bu işletmeye yalnızca görüntüleme yetkiniz var; değişiklik yapılamaz.`

const TONES = {
  light: 'bg-amber-soft text-amber-ink',
  sidebar: 'bg-amber-soft/10 text-amber-soft',
  mode: 'bg-surface text-ink',
}

interface ViewOnlyBadgeProps {
  tone?: keyof typeof TONES
  /** The symbol alone, in the middle of its row. */
  compact?: boolean
}

/** Shown while the session visits a linked business that it may only look at. */
export function ViewOnlyBadge({ tone = 'light', compact }: ViewOnlyBadgeProps) {
  const isViewOnly = useAuthStore(session => session.originalTenant !== null && session.isViewOnlyTenant)
  if (!isViewOnly) return null
  return (
    <output
      title={EXPLANATION}
      aria-label={EXPLANATION}
      className={`${compact ? 'flex justify-center' : 'inline-flex'} items-center gap-1.5 rounded-full whitespace-nowrap px-2 py-1 font-medium text-xs ${TONES[tone]}`}
    >
      <Eye className={compact ? 'size-4' : 'size-3.5'} aria-hidden />
      {!compact && TEXT}
    </output>
  )
}
