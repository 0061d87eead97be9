import { TriangleAlert, X } from 'lucide-react'
import type { ReactNode } from 'react'
import { toast } from 'react-hot-toast'
import { IconButton } from './Button'

interface LastingToastOptions {
  title?: string
  /** Another one with the same id takes its place. */
  id?: string
  /** Instead of taking the toast away. */
  onClose?: () => void
}

/** A warning that stays until somebody has read it. */
export const showLastingToast = (text: ReactNode, { title, id, onClose }: LastingToastOptions = {}) =>
  toast.custom(
    shown => (
      <div role="alert" className="flex max-w-md gap-3 rounded-lg bg-red-soft p-4 text-red-ink shadow-raised">
        <TriangleAlert size={20} aria-hidden className="shrink-0" />
        <div className="min-w-0 flex-1">
          {title && <strong>{title}</strong>}
          <div className="whitespace-pre-line">{text}</div>
        </div>
        <IconButton icon={X} label="Uyarıyı kapat" onClick={onClose ?? (() => toast.remove(shown.id))} />
      </div>
    ),
    { id, duration: Number.POSITIVE_INFINITY },
  )
