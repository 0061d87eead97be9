import { Armchair, DoorOpen, LayoutGrid, type LucideIcon, Store } from 'lucide-react'
import { UNIT_TYPE_LABELS, UnitType } from '@/services/enums/salon'

const ICONS = {
  [UnitType.Chair]: Armchair,
  [UnitType.Room]: DoorOpen,
  [UnitType.Salon]: Store,
  [UnitType.Section]: LayoutGrid,
} satisfies Record<UnitType, LucideIcon>

/** What the server leaves out is a chair; a type that came later has no name here yet. */
export const unitTypeIcon = (type: UnitType | null | undefined) => ICONS[type ?? UnitType.Chair] ?? Armchair
export const unitTypeLabel = (type: UnitType | null | undefined) => UNIT_TYPE_LABELS[type ?? UnitType.Chair] ?? ''
