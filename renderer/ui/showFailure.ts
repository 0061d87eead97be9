import { toast } from 'react-hot-toast'
import { apiErrorToastId, readApiError } from '@/utils/apiErrors'

/** Shows and returns the server's text for a failure, or else the error's own message, or else `fallback`. */
export function showFailure(error: unknown, fallback: string): string {
  const ownText = error instanceof Error ? error.message : ''
  const text = readApiError(error).text ?? (ownText || fallback)
  toast.error(text, { id: apiErrorToastId(error) })
  return text
}
