import { ToneBadge } from './ToneBadge'

export const ActiveBadge = ({ isActive }: { isActive?: boolean }) => (
  <ToneBadge tone={isActive ? 'green' : 'red'}>{isActive ? 'Aktif' : 'Pasif'}</ToneBadge>
)
