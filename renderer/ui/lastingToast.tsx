import { TriangleAlert, X } from 'lucide-react'
import { toast } from 'react-hot-toast'
import { IconButton } from './Button'

interface LastingToastOptions {
  title?: string
  /** Another one with the same id takes its place. */
  id?: string
}

/** A warning that stays until somebody has read it. */
export const showLastingToast = (text: string, { title, id }: LastingToastOptions = {}) =>
  toast.custom(
    shown => (
      <div role="alert" className="flex max-w-md gap-3 rounded-lg bg-red-soft p-4 text-red-ink shadow-raised">
        <TriangleAlert size={20} aria-hidden className="shrink-0" />
        <div className="min-w-0 flex-1">
          {title && <strong>{title}</strong>}
          <p className="whitespace-pre-line">{text}</p>
        </div>
        <IconButton icon={X} label="Uyarıyı kapat" onClick={() => toast.remove(shown.id)} />
      </div>
    ),
    { id, duration: Number.POSITIVE_INFINITY },
  )
