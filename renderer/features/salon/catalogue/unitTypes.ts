import { Armchair, DoorOpen, LayoutGrid, type LucideIcon, Store } from 'lucide-react'
import { UNIT_TYPE_LABELS, UnitType } from '@/services/enums/salon'

const ICONS = {
  [UnitType.Chair]: Armchair,
  [UnitType.Room]: DoorOpen,
  [UnitType.Salon]: Store,
  [UnitType.Section]: LayoutGrid,
} satisfies Record<UnitType, LucideIcon>

/** A missing type means a chair. A type that this program doesn't know yet is left without a name. */
export const unitTypeIcon = (type: UnitType | null | undefined) => ICONS[type ?? UnitType.Chair] ?? Armchair
export const unitTypeLabel = (type: UnitType | null | undefined) => UNIT_TYPE_LABELS[type ?? UnitType.Chair] ?? ''
