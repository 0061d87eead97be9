/*
 * Shows a badge for the default record and, for another one, a star button that asks the parent to
 * make it the default.
 */
import { Star } from 'lucide-react'
import { IconButton } from '@/ui/Button'
import { ToneBadge } from '@/ui/ToneBadge'

interface DefaultMarkProps {
  isDefault: boolean
  disabled: boolean
  onChoose: () => void
}

export const DefaultMark = ({ isDefault, disabled, onChoose }: DefaultMarkProps) =>
  isDefault ? (
    <ToneBadge tone="blue">Varsayılan</ToneBadge>
  ) : (
    <IconButton icon={Star} label="Varsayılan Yap" disabled={disabled} onClick={onChoose} />
  )
