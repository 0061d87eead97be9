/*
 * Fills the place of a list or page that has nothing to show, with an optional button for the next
 * step. Only the title and description lie in the `status` region, so the button isn't part of
 * what screen readers announce.
 */
import type { LucideIcon } from 'lucide-react'
import { Button } from './Button'

interface EmptyStateProps {
  icon: LucideIcon
  title: string
  description?: string
  action?: { label: string; onClick: () => void }
}

export const EmptyState = ({ icon: Icon, title, description, action }: EmptyStateProps) => (
  <div className="flex flex-col items-center px-4 py-12 text-center">
    <div className="mb-4 flex size-16 items-center justify-center rounded-full bg-gray-soft text-gray-ink">
      <Icon size={32} aria-hidden />
    </div>
    <div role="status" className="flex flex-col items-center">
      <h3 className="text-lg font-semibold">{title}</h3>
      {description && <p className="mt-1 max-w-md text-muted">{description}</p>}
    </div>
    {action && (
      <Button className="mt-6" onClick={action.onClick}>
        {action.label}
      </Button>
    )}
  </div>
)
