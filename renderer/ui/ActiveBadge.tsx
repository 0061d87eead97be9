import { type BadgeTone, ToneBadge } from './ToneBadge'

interface ActiveBadgeProps {
  isActive?: boolean
  /** The colour of a passive record: gray where that is nothing to worry about. */
  offTone?: BadgeTone
}

export const ActiveBadge = ({ isActive, offTone = 'red' }: ActiveBadgeProps) => (
  <ToneBadge tone={isActive ? 'green' : offTone}>{isActive ? 'Aktif' : 'Pasif'}</ToneBadge>
)
