import { toast } from 'react-hot-toast'
import { apiErrorToastId, readApiError } from '@/utils/apiErrors'

/** Shows, and answers, the server's words for a failure, else the failure's own, else the screen's. */
export function showFailure(error: unknown, fallback: string): string {
  const ownText = error instanceof Error ? error.message : ''
  const text = readApiError(error).text ?? (ownText || fallback)
  toast.error(text, { id: apiErrorToastId(error) })
  return text
}
