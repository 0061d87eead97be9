import { ChevronRight } from 'lucide-react'
import type { MouseEvent, ReactNode } from 'react'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { Link } from '@/ui/Link'
import { toneClass } from '@/ui/ToneBadge'
import type { SettingsCard, SettingsPanel } from './cards/card'

export const SettingsSection = ({ title, children }: { title: string; children: ReactNode }) => (
  <section>
    <SettingsHeading title={title} />
    <div className="card-grid">{children}</div>
  </section>
)

export const SettingsHeading = ({ title, className = 'text-faint' }: { title: string; className?: string }) => (
  <h2 className={`mb-3 font-semibold text-sm uppercase tracking-wider ${className}`}>{title}</h2>
)

const CARD =
  'flex w-full items-center gap-4 rounded-lg border bg-surface p-4 text-left shadow-card transition-shadow hover:shadow-raised'

interface SettingsLinkCardProps {
  card: SettingsCard
  onOpen: (panel: SettingsPanel) => void
}

export function SettingsLinkCard({ card, onOpen }: SettingsLinkCardProps) {
  const openPage = useWorkspaceNavigate()
  const { opens } = card
  const look = `${CARD} border-line hover:border-line-strong`
  if ('panel' in opens)
    return (
      <button type="button" className={look} onClick={() => onOpen(opens.panel)}>
        <CardContent {...card} />
      </button>
    )
  const follow = (event: MouseEvent) => {
    // Other clicks open a window of their own, as with any link.
    if (event.metaKey || event.altKey || event.ctrlKey || event.shiftKey) return
    event.preventDefault()
    openPage(opens.to, undefined, { evict: false })
  }
  return (
    <Link to={opens.to} className={look} onClick={follow}>
      <CardContent {...card} />
    </Link>
  )
}

type CardContentProps = Pick<SettingsCard, 'icon' | 'tone' | 'label' | 'description'>

const CardContent = ({ icon: Icon, tone, label, description }: CardContentProps) => (
  <>
    <span aria-hidden className={`flex size-12 shrink-0 items-center justify-center rounded-lg ${toneClass(tone)}`}>
      <Icon size={24} />
    </span>
    <span className="min-w-0 flex-1 wrap-anywhere">
      <span className="block font-semibold">{label}</span>
      <span className="block text-muted text-sm">{description}</span>
    </span>
    <ChevronRight size={20} aria-hidden className="shrink-0 text-faint" />
  </>
)

interface DangerCardProps extends CardContentProps {
  onOpen: () => void
}

/** A card for an action that can't be undone. */
export const DangerCard = ({ onOpen, ...content }: DangerCardProps) => (
  <button type="button" className={`${CARD} border-red text-red-ink`} onClick={onOpen}>
    <CardContent {...content} />
  </button>
)
