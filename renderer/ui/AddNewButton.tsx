import { Plus } from 'lucide-react'
import type { ComponentProps } from 'react'

interface AddNewButtonProps extends Omit<ComponentProps<'button'>, 'children'> {
  /** "Yeni Ürün" */
  label: string
  /** For places without room for the label, such as table rows. */
  iconOnly?: boolean
}

/** Stands beside a field that chooses a record, and creates a record that is missing there. */
export const AddNewButton = ({ label, iconOnly = false, ...rest }: AddNewButtonProps) => (
  <button
    type="button"
    title={label}
    aria-label={label}
    className={`inline-flex items-center justify-center gap-1 rounded-md font-medium text-accent-ink text-sm hover:bg-accent-soft disabled:cursor-not-allowed disabled:opacity-50 ${
      iconOnly ? 'size-10 border border-line-strong' : '-my-1 min-h-6 px-1.5'
    }`}
    {...rest}
  >
    <Plus size={iconOnly ? 16 : 14} aria-hidden />
    {!iconOnly && label}
  </button>
)
