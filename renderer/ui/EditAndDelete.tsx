import { Pencil, Trash2 } from 'lucide-react'
import { IconButton } from './Button'

interface EditAndDeleteProps {
  onEdit: () => void
  onDelete: () => void
  isDeleting?: boolean
  className?: string
}

/** The buttons that edit and delete a row or card. In a table they are aligned like the column's texts. */
export const EditAndDelete = ({ onEdit, onDelete, isDeleting, className = '' }: EditAndDeleteProps) => (
  <span className={`inline-flex shrink-0 align-middle ${className}`}>
    <IconButton icon={Pencil} label="Düzenle" onClick={onEdit} />
    <IconButton icon={Trash2} label="Sil" disabled={isDeleting} onClick={onDelete} />
  </span>
)
