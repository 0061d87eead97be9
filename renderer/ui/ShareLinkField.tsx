import { ExternalLink, MessageCircle } from 'lucide-react'
import { IconButton } from './Button'
import { CopyIconButton } from './CopyIconButton'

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
  if (!url || !WEB_LINK_PATTERN.test(url)) return null
  return (
    <div className="flex items-center gap-1 rounded-md bg-sunken px-3 py-2">
      <div className="mr-auto min-w-0">
        <p className="text-xs text-faint">{label}</p>
        <p className="truncate font-mono text-sm" title={url}>
          {url}
        </p>
      </div>
      <CopyIconButton text={url} onRefused={error => console.error('Failed to copy:', error)} />
      <IconButton
        icon={MessageCircle}
        label="WhatsApp'ta paylaş"
        onClick={() => openOutside(`https://wa.me/?text=${encodeURIComponent(`${shareText}\n${url}`)}`)}
      />
      <IconButton icon={ExternalLink} label="Yeni sekmede aç" onClick={() => openOutside(url)} />
    </div>
  )
}
