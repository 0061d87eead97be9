import { UNIT_TYPE_LABELS, type UnitType } from '@/services/enums/salon'

/** What kind of unit is closed; just "Birim" when the server doesn't say, or names a kind that is new. */
export const closedTypeName = (type: UnitType | null | undefined) => (type && UNIT_TYPE_LABELS[type]) || 'Birim'
