/*
 * Shows a failure in one of three layouts: a centred block, a line within other content, or the
 * body of a toast. Title and message are worked out once for all of them, from the given texts,
 * the defaults and the connection state. All three use `role="alert"`, so screen readers announce
 * them at once.
 */
import { CircleAlert, CircleX, RefreshCw } from 'lucide-react'
import { useOfflineStatus } from '@/services/offline/status'
import { Notice } from '@/ui/Notice'
import { Button, IconButton } from './Button'

interface ErrorStateProps {
  title?: string
  message?: string
  onRetry?: () => void
  variant?: 'full' | 'inline' | 'toast'
}

export function ErrorState({ variant = 'full', onRetry, ...given }: ErrorStateProps) {
  // Only failed reads have an `onRetry`, and the screen repeats them by itself once the server is back.
  const isAway = useOfflineStatus(({ online }) => !online) && variant === 'full' && onRetry !== undefined
  // While the server is away, a given title still wins but a given message is replaced by the
  // connection text. Otherwise the given message comes first and the default last.
  const title = given.title ?? (isAway ? 'Bağlantı yok' : 'Bir hata olustu')
  const message = isAway
    ? 'Sunucuya ulaşılamıyor. Bağlantı gelince kendiliğinden yenilenir.'
    : (given.message ?? 'Islem sirasinda bir hata meydana geldi. Lutfen tekrar deneyin.')
  // Has no room for the title, so the message must be understandable alone. Its line breaks are
  // kept.
  if (variant === 'inline') {
    return (
      <Notice tone="red" role="alert" className="flex items-center gap-3">
        <CircleAlert size={18} aria-hidden className="shrink-0" />
        <p className="mr-auto whitespace-pre-line wrap-anywhere">{message}</p>
        {onRetry && <IconButton icon={RefreshCw} label="Tekrar Dene" className="text-current" onClick={onRetry} />}
      </Notice>
    )
  }
  // Shows no retry button, even if `onRetry` is given.
  if (variant === 'toast') {
    return (
      <Notice tone="red" role="alert" className="flex gap-3">
        <CircleX size={20} aria-hidden className="shrink-0" />
        <div className="wrap-anywhere">
          <p className="font-semibold">{title}</p>
          <p>{message}</p>
        </div>
      </Notice>
    )
  }
  return (
    <div role="alert" className="flex flex-col items-center px-4 py-12 text-center">
      <div className="mb-4 flex size-16 items-center justify-center rounded-full bg-red-soft text-red-ink">
        <CircleAlert size={32} aria-hidden />
      </div>
      <h3 className="text-lg font-semibold">{title}</h3>
      <p className="mt-1 max-w-md text-muted wrap-anywhere">{message}</p>
      {onRetry && (
        <Button icon={RefreshCw} className="mt-6" onClick={onRetry}>
          Tekrar Dene
        </Button>
      )}
    </div>
  )
}
