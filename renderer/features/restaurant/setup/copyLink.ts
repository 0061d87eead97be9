/*
 * Copies an address to the clipboard and tells the user by toast whether that worked.
 */
import toast from 'react-hot-toast'
import { copyToClipboard } from '@/ui/clipboard'

export async function copyLink(url: string) {
  if (await copyToClipboard(url)) toast.success('Bağlantı kopyalandı')
  else toast.error('Bağlantı kopyalanamadı')
}
