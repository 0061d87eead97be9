import { ChevronRight, type LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { KeyFigure } from './KeyFigure'
import { Link } from './Link'
import { Skeleton } from './loading'
import { useCanOpen } from './pageAccess'

const CHANGE_TONES: Partial<Record<string, string>> = { positive: 'text-green-ink', negative: 'text-red-ink' }

interface StatCardProps {
  title: string
  value: ReactNode
  icon: LucideIcon
  change?: string
  /** Anything but "positive" and "negative" is neutral. */
  changeType?: string
  /** The route that the card opens. */
  link?: string
  isLoading?: boolean
  /** The value couldn't be fetched: the card shows "—" instead of a wrong figure. */
  isError?: boolean
}

/** A key figure of the classic panel. */
export function StatCard(props: StatCardProps) {
  const { title, value, icon: Icon, change, changeType = '', link, isLoading, isError } = props
  const canOpen = useCanOpen(link)
  const isKnown = !isLoading && !isError
  const card = 'flex flex-col justify-between gap-4 rounded-lg border border-line bg-surface p-5 shadow-card'
  const figure = (
    <div className="grid grid-cols-[1fr_auto] items-center gap-x-3">
      <span className="min-w-0 text-sm text-faint">{title}</span>
      {isLoading ? <Skeleton className="col-span-full mt-1 h-8 w-24" /> : <KeyFigure value={isError ? '—' : value} />}
      {isKnown && change && (
        <span className={`col-span-full mt-1 text-sm ${CHANGE_TONES[changeType] ?? 'text-faint'}`}>{change}</span>
      )}
      <span
        aria-hidden
        className="col-start-2 row-start-1 flex size-9 items-center justify-center rounded-full bg-accent-soft text-accent-ink"
      >
        <Icon size={20} />
      </span>
    </div>
  )
  if (!link || !canOpen) return <div className={card}>{figure}</div>
  return (
    <Link to={link} className={`${card} transition-shadow hover:shadow-raised`}>
      {figure}
      <span className="flex items-center gap-1 border-t border-line pt-3 text-sm text-muted">
        Detaylari Gor <ChevronRight size={16} aria-hidden />
      </span>
    </Link>
  )
}
