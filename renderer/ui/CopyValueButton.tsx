import { Check, Copy } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { toast } from 'react-hot-toast'
import { Button } from './Button'
import { copyToClipboard } from './clipboard'

/** True for a while after each call. */
export function useFlash(durationMs: number) {
  const [isOn, setOn] = useState(false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  const flash = () => {
    clearTimeout(timer.current)
    setOn(true)
    timer.current = setTimeout(() => setOn(false), durationMs)
  }
  return [isOn, flash] as const
}

export function CopyValueButton({ value, label = 'Kopyala' }: { value: string; label?: string }) {
  const [isCopied, showCopied] = useFlash(1500)
  const copy = async () => {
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
