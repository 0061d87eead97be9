import { isAxiosError } from 'axios'
import { toast } from 'react-hot-toast'
import { apiErrorToastId, readApiError, serverErrorText, showApiErrorToast } from '@/utils/apiErrors'

/**
 * Shows and returns the text for a failure: the server's, or else the error's own message, or else `fallback`. The HTTP
 * client's own messages are in English, and are never shown.
 */
export function showFailure(error: unknown, fallback: string): string {
  const ownText = error instanceof Error && !isAxiosError(error) ? error.message : ''
  const text = serverErrorText(error, ownText || fallback)
  showApiErrorToast(error, text)
  return text
}

/** Shows why a file wasn't uploaded. `tooLarge` names the server's limit. */
export const showUploadFailure = (error: unknown, tooLarge: string, reason: string) =>
  toast.error(readApiError(error).status === 413 ? tooLarge : reason, { id: apiErrorToastId(error) })
