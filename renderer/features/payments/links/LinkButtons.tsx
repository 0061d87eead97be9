import { ExternalLink, MessageCircle } from 'lucide-react'
import toast from 'react-hot-toast'
import type { PaymentLink } from '@/services/api/paymentLinks'
import { useAuthStore } from '@/services/session'
import { IconButton } from '@/ui/Button'
import { CopyIconButton } from '@/ui/CopyIconButton'
import { openOutside, openWhatsAppChat } from '@/utils/webLinks'
import { paymentLinkMessage } from '../paymentLink'

interface LinkButtonProps {
  link: PaymentLink
  label: string
}

export const CopyLinkButton = ({ link, label }: LinkButtonProps) => (
  <CopyIconButton
    text={link.paymentUrl}
    label={label}
    onCopied={() => toast.success('Ödeme linki kopyalandı')}
    onRefused={() => toast.error('Link kopyalanamadı — tarayıcı panoya erişemedi')}
  />
)

/** Writes the message with the link into the user's own WhatsApp. */
export function useLinkSharing() {
  const businessName = useAuthStore(({ tenant }) => tenant?.name)
  return (link: PaymentLink) => openWhatsAppChat(link.customerPhone, paymentLinkMessage(link, businessName))
}

export function ShareLinkButton({ link }: { link: PaymentLink }) {
  const share = useLinkSharing()
  return <IconButton icon={MessageCircle} label="WhatsApp'ta paylaş (wa.me)" onClick={() => share(link)} />
}

export const OpenLinkButton = ({ link, label }: LinkButtonProps) => (
  <IconButton icon={ExternalLink} label={label} onClick={() => openOutside(link.paymentUrl)} />
)
