import { Pencil, Trash2 } from 'lucide-react'
import { IconButton } from './Button'

interface EditAndDeleteProps {
  onEdit: () => void
  onDelete: () => void
  isDeleting?: boolean
  className?: string
}

/** The buttons with which a row or card is changed and deleted. In a table they stand where the column's texts do. */
export const EditAndDelete = ({ onEdit, onDelete, isDeleting, className = '' }: EditAndDeleteProps) => (
  <span className={`inline-flex shrink-0 align-middle ${className}`}>
    <IconButton icon={Pencil} label="Düzenle" onClick={onEdit} />
    <IconButton icon={Trash2} label="Sil" disabled={isDeleting} onClick={onDelete} />
  </span>
)
