import { ExternalLink, MessageCircle } from 'lucide-react'
import { errorSummary } from '@/utils/errorSummary'
import { openOutside, openWhatsAppChat, safeHttpUrl } from '@/utils/webLinks'
import { IconButton } from './Button'
import { CopyIconButton } from './CopyIconButton'

interface ShareLinkFieldProps {
  label: string
  /** Without a web address, nothing is rendered. */
  url: string | null | undefined
  /** The text before the link in the WhatsApp message. */
  shareText: string
}

/** A public link to copy, send or open. */
export function ShareLinkField({ label, url: address, shareText }: ShareLinkFieldProps) {
  const url = safeHttpUrl(address)
  if (!url) return null
  return (
    <div className="flex items-center gap-1 rounded-md bg-sunken px-3 py-2">
      <div className="mr-auto min-w-0">
        <p className="text-xs text-faint">{label}</p>
        <p className="truncate font-mono text-sm" title={url}>
          {url}
        </p>
      </div>
      <CopyIconButton text={url} onRefused={error => console.error('Failed to copy:', errorSummary(error))} />
      <IconButton
        icon={MessageCircle}
        label="WhatsApp'ta paylaş"
        onClick={() => openWhatsAppChat(null, `${shareText}\n${url}`)}
      />
      <IconButton icon={ExternalLink} label="Yeni sekmede aç" onClick={() => openOutside(url)} />
    </div>
  )
}
