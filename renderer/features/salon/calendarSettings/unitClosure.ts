import { UNIT_TYPE_LABELS, type UnitType } from '@/services/enums/salon'

/** Name of the closed unit's type. "Birim" if the server sends no type, or one that this program doesn't know. */
export const closedTypeName = (type: UnitType | null | undefined) => (type && UNIT_TYPE_LABELS[type]) || 'Birim'
