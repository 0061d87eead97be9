import { Check, Copy, ExternalLink, MessageCircle } from 'lucide-react'
import { IconButton } from './Button'
import { useFlash } from './useFlash'

const WEB_LINK_PATTERN = /^https?:\/\//i

const openOutside = (address: string) => window.open(address, '_blank', 'noopener,noreferrer')

interface ShareLinkFieldProps {
  label: string
  /** Anything but a web address shows nothing. */
  url: string | null | undefined
  /** What the message says that carries the link. */
  shareText: string
}

/** A public link to copy, send or open. */
export function ShareLinkField({ label, url, shareText }: ShareLinkFieldProps) {
  const [isCopied, showCopied] = useFlash(2000)
  if (!url || !WEB_LINK_PATTERN.test(url)) return null
  const copy = () =>
    navigator.clipboard.writeText(url).then(showCopied, error => console.error('Failed to copy:', error))
  return (
    <div className="flex items-center gap-1 rounded-md bg-sunken px-3 py-2">
      <div className="mr-auto min-w-0">
        <p className="text-xs text-faint">{label}</p>
        <p className="truncate font-mono text-sm" title={url}>
          {url}
        </p>
      </div>
      <IconButton
        icon={isCopied ? Check : Copy}
        label="Kopyala"
        className={isCopied ? 'text-green-ink' : ''}
        onClick={copy}
      />
      <IconButton
        icon={MessageCircle}
        label="WhatsApp'ta paylaş"
        onClick={() => openOutside(`https://wa.me/?text=${encodeURIComponent(`${shareText}\n${url}`)}`)}
      />
      <IconButton icon={ExternalLink} label="Yeni sekmede aç" onClick={() => openOutside(url)} />
    </div>
  )
}
