import { Check, Copy } from 'lucide-react'
import { IconButton } from './Button'
import { useFlash } from './useFlash'

interface CopyIconButtonProps {
  text: string
  label?: string
  onCopied?: () => void
  /** The computer didn't let the page write into its clipboard. */
  onRefused: (error: unknown) => void
}

/** Copies a short text that stands beside it, and shows for a while that it did. */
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
