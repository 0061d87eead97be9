import { CloudUpload, Users } from 'lucide-react'
import type { ReactNode } from 'react'
import type { RestoTable } from '@/services/api/restoTables'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'

const LOOKS: Partial<Record<BadgeTone, string>> = {
  green: 'border-green/50 bg-green-soft/40',
  red: 'border-red/50 bg-red-soft/40',
  blue: 'border-blue/50 bg-blue-soft/40',
  orange: 'border-orange/50 bg-orange-soft/40',
  teal: 'border-teal/50 bg-teal-soft/40',
  purple: 'border-purple/50 bg-purple-soft/40',
}

interface TileProps {
  tone?: BadgeTone
  onClick: () => void
  children: ReactNode
}

/** The frame of a table, or of a check without one. Tiles out of sight aren't rendered: a floor may have hundreds. */
export const Tile = ({ tone = 'gray', onClick, children }: TileProps) => (
  <button
    type="button"
    className={`flex min-h-28 flex-col gap-1 rounded-lg border-2 p-3 text-left shadow-card transition-shadow [contain-intrinsic-size:auto_7rem] [content-visibility:auto] hover:shadow-raised ${LOOKS[tone] ?? 'border-line bg-surface'}`}
    onClick={onClick}
  >
    {children}
  </button>
)

/** Says which part of a table's bill still waits to be sent to the server. */
export const WaitingNote = ({ children }: { children?: string }) =>
  children && (
    <ToneBadge tone="amber" className="self-start">
      <CloudUpload size={14} aria-hidden />
      {children}
    </ToneBadge>
  )

/** A table's zone and its number of seats. */
export const TilePlace = ({ table, zoneName }: { table: RestoTable; zoneName?: string }) => (
  <span className="flex w-full justify-between gap-2 text-muted text-sm">
    {table.zoneName || zoneName}
    {Boolean(table.capacity) && (
      <span className="inline-flex items-center gap-1">
        <Users size={14} aria-label="Kapasite" />
        {table.capacity}
      </span>
    )}
  </span>
)
