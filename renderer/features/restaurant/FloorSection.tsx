import { type LucideIcon, MapPin } from 'lucide-react'
import type { ReactNode } from 'react'
import type { RestoTable, RestoZone } from '@/services/api/restoTables'
import { zoneGroups, zoneTitle } from './floor'

const GRIDS = {
  page: 'gap-3 grid-cols-2 cw-sm:grid-cols-3 cw-md:grid-cols-4 cw-lg:grid-cols-5 cw-xl:grid-cols-6',
  /** At most five in a row. */
  compact: 'gap-2 grid-cols-[repeat(auto-fill,minmax(max(9rem,calc((100%-2rem)/5)),1fr))]',
}
export type TableBoardVariant = keyof typeof GRIDS

interface FloorSectionProps {
  icon: LucideIcon
  title: string
  /** Shown in brackets after the title. */
  note: string
  variant?: TableBoardVariant
  children: ReactNode
}

/** A part of the floor: its heading and its tiles. */
export const FloorSection = ({ icon: Icon, title, note, variant = 'page', children }: FloorSectionProps) => (
  <section className="mb-6">
    <h2 className="mb-2 flex items-center gap-2 font-semibold">
      <Icon size={16} aria-hidden />
      {title} <span className="font-normal text-muted">({note})</span>
    </h2>
    <div className={`grid ${GRIDS[variant]}`}>{children}</div>
  </section>
)

interface ZoneSectionsProps {
  /** Tables of the whole floor, or of one zone. */
  tables: readonly RestoTable[]
  zones: readonly RestoZone[]
  variant?: TableBoardVariant
  children: (table: RestoTable, zone: RestoZone | undefined) => ReactNode
}

/** The tables zone by zone; `children` renders the tile of each table. */
export const ZoneSections = ({ tables, zones, variant, children }: ZoneSectionsProps) =>
  zoneGroups(tables, zones).map(({ zoneId, zone, tables }) => (
    <FloorSection key={zoneId} icon={MapPin} title={zoneTitle(zone)} note={`${tables.length} masa`} variant={variant}>
      {tables.map(table => children(table, zone))}
    </FloorSection>
  ))
