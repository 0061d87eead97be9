import { Check, Copy } from 'lucide-react'
import { IconButton } from './Button'
import { useFlash } from './useFlash'

interface CopyIconButtonProps {
  text: string
  label?: string
  onCopied?: () => void
  /** Called if the page may not write to the clipboard. */
  onRefused: (error: unknown) => void
}

/** Copies the short text beside it, and shows a check mark for two seconds. */
export function CopyIconButton({ text, label = 'Kopyala', onCopied, onRefused }: CopyIconButtonProps) {
  const [isCopied, showCopied] = useFlash(2000)
  const copy = async () => {
    try {
      await navigator.clipboard.writeText(text)
      showCopied()
      onCopied?.()
    } catch (error) {
      onRefused(error)
    }
  }
  return (
    <IconButton
      icon={isCopied ? Check : Copy}
      label={label}
      className={isCopied ? 'text-green-ink' : ''}
      onClick={copy}
    />
  )
}
