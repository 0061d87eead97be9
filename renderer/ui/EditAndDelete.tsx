import { Pencil, Trash2 } from 'lucide-react'
import { IconButton } from './Button'

interface EditAndDeleteProps {
  onEdit: () => void
  onDelete: () => void
  isDeleting?: boolean
  className?: string
}

/** The buttons with which a row or card is changed and deleted. */
export const EditAndDelete = ({ onEdit, onDelete, isDeleting, className = '' }: EditAndDeleteProps) => (
  <span className={`flex shrink-0 ${className}`}>
    <IconButton icon={Pencil} label="Düzenle" onClick={onEdit} />
    <IconButton icon={Trash2} label="Sil" disabled={isDeleting} onClick={onDelete} />
  </span>
)
