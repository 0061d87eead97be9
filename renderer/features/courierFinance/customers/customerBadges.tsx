/*
 * Small display pieces for a customer: segment and channel badges, the phone number with a note if
 * it is masked, and a warning icon for a shared number. They keep no state and take their texts
 * and tones from tables and helpers, so missing or unknown values are settled before anything is
 * drawn.
 */
import { TriangleAlert } from 'lucide-react'
import { SHARED_NUMBER_NOTICE } from '@/features/courier/customerSummary'
import type { CustomerSegment, PhoneSource } from '@/services/api/courierReports'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'
import { channelStyle } from './channels'
import { shownPhone } from './customerTexts'

/**
 * The `satisfies` clause makes a segment without a tone and label a type error.
 */
const SEGMENTS = {
  new: ['blue', 'Yeni'],
  returning: ['green', 'Tekrar Eden'],
  loyal: ['purple', 'Sadık'],
  atRisk: ['amber', 'Uzun Süredir Gelmiyor'],
} as const satisfies Record<CustomerSegment, readonly [BadgeTone, string]>

/**
 * The same table under a wider type: it can be indexed with any text from the server, and the
 * result may be undefined.
 */
const segments: Partial<Record<string, readonly [BadgeTone, string]>> = SEGMENTS

/** Renders nothing for a segment that this version of the program doesn't know. */
export function SegmentBadge({ segment }: { segment?: string | null }) {
  // The empty array lets the destructuring work for an unknown segment; `tone` is then undefined
  // and no badge is drawn.
  const [tone, label] = segments[segment ?? ''] ?? []
  return tone && <ToneBadge tone={tone}>{label}</ToneBadge>
}

interface ChannelBadgeProps {
  channel?: string | null
  label?: string | null
  /** Shown after the name, such as a count. */
  suffix?: string
}

export function ChannelBadge({ channel, label, suffix }: ChannelBadgeProps) {
  const style = channelStyle(channel, label)
  return (
    <ToneBadge tone={style.tone}>
      {style.label}
      {suffix && ` · ${suffix}`}
    </ToneBadge>
  )
}

export function CustomerPhone({ source }: { source: PhoneSource }) {
  // Null for a missing or blank number, so no empty line is left in the layout.
  const phone = shownPhone(source)
  if (!phone) return null
  return (
    <span className="block font-normal text-muted text-sm">
      {phone.text}
      {phone.isMasked && (
        <span className="block text-faint text-xs">Platform müşterisi — numara yalnız teslimat için paylaşılır</span>
      )}
    </span>
  )
}

export const SharedNumberIcon = () => (
  <span role="img" aria-label={SHARED_NUMBER_NOTICE} title={SHARED_NUMBER_NOTICE} className="text-amber-ink">
    <TriangleAlert size={14} aria-hidden />
  </span>
)
