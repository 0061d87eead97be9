import { Pencil, Trash2 } from 'lucide-react'
import { IconButton } from '@/ui/Button'

interface RowActionsProps {
  /** The row's name: screen readers tell its buttons apart by it. */
  name: string
  isRemoving: boolean
  onEdit: () => void
  onRemove: () => void
}

export const RowActions = ({ name, isRemoving, onEdit, onRemove }: RowActionsProps) => (
  <div className="flex shrink-0 gap-1">
    <IconButton icon={Pencil} label={`${name}: düzenle`} onClick={onEdit} />
    <IconButton icon={Trash2} label={`${name}: sil`} disabled={isRemoving} onClick={onRemove} />
  </div>
)
