/*
 * Copies a value and reports the outcome in a toast; on success the icon is also a check mark for
 * 1.5 seconds.
 */
import { Check, Copy } from 'lucide-react'
import { toast } from 'react-hot-toast'
import { Button } from './Button'
import { copyToClipboard } from './clipboard'
import { useFlash } from './useFlash'

export function CopyValueButton({ value, label = 'Kopyala' }: { value: string; label?: string }) {
  const [isCopied, showCopied] = useFlash(1500)
  const copy = async () => {
    // Failure arrives as a falsy result, after which the icon stays unchanged.
    if (await copyToClipboard(value)) {
      showCopied()
      toast.success('Panoya kopyalandı')
    } else toast.error('Kopyalanamadı — adresi elle seçip kopyalayın.')
  }
  return (
    <Button look="secondary" size="sm" icon={isCopied ? Check : Copy} onClick={copy}>
      {label}
    </Button>
  )
}
