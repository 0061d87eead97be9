import type { ReactNode } from 'react'
import type { PaymentLinkDelivery } from '@/services/api/paymentLinks'
import { Notice } from '@/ui/Notice'
import { readApiError } from '@/utils/apiErrors'
import { filledText, isRecord } from '@/utils/foreignData'

export type FailedSending = Partial<Pick<PaymentLinkDelivery, 'channelName' | 'recipient' | 'errorMessage'>>

/** The failed attempt that the server logged before it answered with an error. Null if it logged none. */
export function failedSendingOf(error: unknown): FailedSending | null {
  const delivery = readApiError(error).body?.delivery
  if (!isRecord(delivery)) return null
  const { channelName, recipient, errorMessage } = delivery
  return {
    channelName: filledText(channelName),
    recipient: filledText(recipient),
    errorMessage: filledText(errorMessage),
  }
}

interface FailedDeliveryProps {
  /** Channel and recipient. */
  to?: string
  errorMessage?: string | null
  children?: ReactNode
}

/** Tells that the last attempt to send a payment link has failed, and why. */
export const FailedDelivery = ({ to, errorMessage, children }: FailedDeliveryProps) => (
  <Notice tone="red">
    <p className="font-semibold">Son gönderim başarısız{to && ` (${to})`}</p>
    <p>{errorMessage || 'Gönderim tamamlanamadı.'}</p>
    {children}
  </Notice>
)
