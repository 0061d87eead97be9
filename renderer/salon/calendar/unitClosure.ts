/*
 * Turns a unit type into its label, or "Birim" without one.
 */
import { UNIT_TYPE_LABELS, type UnitType } from '@/services/enums/salon'

const NAMES: Partial<Record<number, string>> = UNIT_TYPE_LABELS

export const closedTypeName = (type: UnitType | null | undefined) => NAMES[type ?? 0] ?? 'Birim'
