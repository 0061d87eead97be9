import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { useNavigate } from 'react-router'
import { KeyFigure } from './KeyFigure'
import { Skeleton } from './loading'
import { useCanOpen } from './pageAccess'

type KpiTone = 'neutral' | 'positive' | 'negative' | 'warning' | 'info' | 'special'

const TONES = {
  neutral: { value: 'text-ink', icon: 'bg-ink/10 text-muted' },
  positive: { value: 'text-green-ink', icon: 'bg-green-soft text-green-ink' },
  negative: { value: 'text-red-ink', icon: 'bg-red-soft text-red-ink' },
  warning: { value: 'text-amber-ink', icon: 'bg-amber-soft text-amber-ink' },
  info: { value: 'text-sky-ink', icon: 'bg-sky-soft text-sky-ink' },
  special: { value: 'text-purple-ink', icon: 'bg-purple-soft text-purple-ink' },
} satisfies Record<KpiTone, { value: string; icon: string }>

interface KpiTileProps {
  label: string
  value: ReactNode
  hint?: string
  icon?: LucideIcon
  tone?: KpiTone
  /** The route that the tile opens. */
  to?: string
  isLoading?: boolean
  /** The value couldn't be fetched: the tile shows "—" instead of a wrong figure. */
  isError?: boolean
}

const TILE =
  'grid w-full min-w-0 grid-cols-[1fr_auto] content-start items-center gap-x-3 rounded-lg border border-line bg-tile p-4 text-left'

/** A key figure of a dashboard. */
export const KpiTile = ({ to, ...figure }: KpiTileProps) =>
  useCanOpen(to) && to ? (
    <LinkedTile to={to}>
      <Figure {...figure} />
    </LinkedTile>
  ) : (
    <div className={TILE}>
      <Figure {...figure} />
    </div>
  )

function LinkedTile({ to, children }: { to: string; children: ReactNode }) {
  const navigate = useNavigate()
  return (
    <button
      type="button"
      className={`${TILE} transition hover:-translate-y-0.5 hover:border-line-strong hover:shadow-raised`}
      onClick={() => navigate(to)}
    >
      {children}
    </button>
  )
}

function Figure({ isError, isLoading, label, icon: Icon, ...read }: Omit<KpiTileProps, 'to'>) {
  const { value, hint, tone = 'neutral' } = isError ? { value: '—' } : read
  return (
    <>
      <span className="min-w-0 text-xs font-semibold tracking-wider text-faint uppercase">{label}</span>
      {isLoading ? (
        <Skeleton className="col-span-full mt-1 h-8 w-24" />
      ) : (
        <>
          <KeyFigure value={value} className={TONES[tone].value} />
          {hint && <span className="col-span-full mt-1 text-xs text-faint">{hint}</span>}
        </>
      )}
      {Icon && (
        <span
          aria-hidden
          className={`col-start-2 row-start-1 flex size-8 items-center justify-center rounded-md ${TONES[tone].icon}`}
        >
          <Icon size={18} />
        </span>
      )}
    </>
  )
}
