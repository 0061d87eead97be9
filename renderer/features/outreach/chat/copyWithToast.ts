/*
 * Copies a text and tells in a toast whether it worked.
 */
import toast from 'react-hot-toast'
import { copyToClipboard } from '@/ui/clipboard'

export async function copyWithToast(text: string, done: string) {
  if (await copyToClipboard(text)) toast.success(done)
  else toast.error('Panoya kopyalanamadı.')
}
