/*
 * Copies a phone number and tells in a toast whether that worked.
 */
import { toast } from 'react-hot-toast'
import { copyToClipboard } from '@/ui/clipboard'

export async function copyNumber(phone: string) {
  if (await copyToClipboard(phone)) toast.success('Numara kopyalandı')
  else toast.error('Numara kopyalanamadı')
}
