import { TriangleAlert, X } from 'lucide-react'
import type { ReactNode } from 'react'
import { toast } from 'react-hot-toast'
import { onSessionReset } from '@/services/session'
import { IconButton } from './Button'

interface LastingToastOptions {
  title?: string
  /** A later toast with the same id replaces this one. */
  id?: string
  /** Called instead of removing the toast. */
  onClose?: () => void
}

const shownIds = new Set<string>()
onSessionReset(() => {
  for (const id of shownIds) toast.remove(id)
  shownIds.clear()
})

/** A warning that stays until the user closes it or signs out. */
export function showLastingToast(text: ReactNode, { title, id, onClose }: LastingToastOptions = {}) {
  const shownId = toast.custom(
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
  shownIds.add(shownId)
}
