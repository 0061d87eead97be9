import { TriangleAlert } from 'lucide-react'
import { Button } from '@/ui/Button'
import { customerReportError } from './customerReportError'

interface ReportErrorBoxProps {
  error: unknown
  part: Parameters<typeof customerReportError>[1]
  onRetry: () => void
  /** Opens the first page of a list whose requested page no longer exists. */
  onFirstPage?: () => void
}

/** Explains why a part of the report is missing, with the one button that may help. */
export function ReportErrorBox({ error, part, onRetry, onFirstPage }: ReportErrorBoxProps) {
  const { kind, title, message } = customerReportError(error, part)
  return (
    <div role="alert" className="flex items-start gap-3 rounded-lg bg-red-soft p-4 text-red-ink">
      <TriangleAlert size={20} aria-hidden className="mt-0.5 shrink-0" />
      <div className="min-w-0 flex-1">
        <p className="font-semibold">{title}</p>
        <p>{message}</p>
      </div>
      {kind === 'invalidPage' && onFirstPage && (
        <Button look="secondary" size="sm" onClick={onFirstPage}>
          Listenin başına dön
        </Button>
      )}
      {kind === 'generic' && (
        <Button look="secondary" size="sm" onClick={onRetry}>
          Tekrar dene
        </Button>
      )}
    </div>
  )
}
