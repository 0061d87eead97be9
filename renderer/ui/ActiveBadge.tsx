import { type BadgeTone, ToneBadge } from './ToneBadge'

interface ActiveBadgeProps {
  isActive?: boolean
  /** Gray where a passive record is nothing to worry about. */
  offTone?: BadgeTone
}

export const ActiveBadge = ({ isActive, offTone = 'red' }: ActiveBadgeProps) => (
  <ToneBadge tone={isActive ? 'green' : offTone}>{isActive ? 'Aktif' : 'Pasif'}</ToneBadge>
)
