/*
 * Draws one launcher tile as a button whose look follows from its props; it keeps no state, so the
 * parent decides when a card is active, disabled or busy. The tone type is derived from the keys
 * of TONES, so adding an entry there is enough to offer a new colour.
 */
import type { LucideIcon } from 'lucide-react'
import { Spinner } from '@/ui/Spinner'

const TONES = {
  orange: 'bg-orange-soft text-orange-ink',
  pink: 'bg-pink-soft text-pink-ink',
  blue: 'bg-blue-soft text-blue-ink',
  teal: 'bg-teal-soft text-teal-ink',
  sky: 'bg-sky-soft text-sky-ink',
  amber: 'bg-amber-soft text-amber-ink',
  indigo: 'bg-indigo-soft text-indigo-ink',
  gray: 'bg-gray-soft text-gray-ink',
  slate: 'bg-line text-muted',
}

export type ModeCardTone = keyof typeof TONES

interface ModeCardProps {
  icon: LucideIcon
  tone: ModeCardTone
  label: string
  description?: string
  /**
   * Left undefined, as for cards that aren't modes, it adds no aria-current attribute; false is
   * written out as "false".
   */
  active?: boolean
  /**
   * Not implied by busy, which only swaps the icon for a spinner. A caller that sets busy must set
   * this too, or the button still takes clicks.
   */
  disabled: boolean
  /** True while the card's action is running. */
  busy?: boolean
  onClick: () => void
}

/** A large button of the launcher. */
export function ModeCard({ icon: Icon, tone, label, description, active, disabled, busy, onClick }: ModeCardProps) {
  return (
    <button
      type="button"
      disabled={disabled}
      aria-current={active}
      className={`relative flex min-h-37.5 flex-col items-center justify-center gap-3 rounded-lg border bg-surface p-4 text-center shadow-card transition enabled:hover:-translate-y-0.5 enabled:hover:shadow-raised disabled:cursor-wait disabled:opacity-60 ${
        active ? 'border-accent ring-1 ring-accent' : 'border-line'
      }`}
      onClick={onClick}
    >
      <span className={`flex size-16 items-center justify-center rounded-lg ${TONES[tone]}`}>
        {busy ? <Spinner className="text-current" /> : <Icon size={32} aria-hidden />}
      </span>
      <span className="w-full font-semibold wrap-anywhere">{label}</span>
      {description && <span className="-mt-2 text-muted text-sm">{description}</span>}
      {active && (
        <span className="absolute top-2 right-2 rounded-full bg-accent px-2 py-0.5 font-medium text-on-accent text-xs">
          Aktif
        </span>
      )}
    </button>
  )
}
