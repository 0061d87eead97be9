import { X } from 'lucide-react'
import toast from 'react-hot-toast'
import { readingTimeMs, resultMessage } from '@/features/documentParts/results'
import { IconButton } from '@/ui/Button'

interface Result {
  kind: 'success' | 'error'
  text: string
  invoiceNo?: string
  durationMs: number
}

/** The page's only banner. Shows the result of the last request, above every dialog. */
export const showResult = ({ kind, text, invoiceNo, durationMs }: Result) =>
  toast[kind](
    ({ id }) => (
      <span className="flex items-start gap-2">
        <span>
          {text}
          {invoiceNo && <strong className="block">Fatura No: {invoiceNo}</strong>}
        </span>
        <IconButton icon={X} label="Bildirimi kapat" className="size-6!" onClick={() => toast.dismiss(id)} />
      </span>
    ),
    { id: 'stock-document-result', duration: durationMs },
  )

export const showError = (text: string) => showResult({ kind: 'error', text, durationMs: 8000 })

export const showSuccess = (text: string, durationMs = 5000) => showResult({ kind: 'success', text, durationMs })

/** Shows the server's own words for as long as they take to read. */
export function showMessage(answer: unknown, usualText: string) {
  const text = resultMessage(answer, usualText)
  showSuccess(text, readingTimeMs(text, usualText))
}
