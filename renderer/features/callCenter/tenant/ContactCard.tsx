/*
 * Shows one contact of a business with buttons to dial, to copy the number and to record a call
 * made elsewhere. The dial rules combine the business's mark, the viewer's role and the state of
 * the number into one reason, which disables both call buttons. Dialling and recording share one
 * path through the dialer and differ only in the manual flag.
 */
import { ClipboardPen, Copy, Phone } from 'lucide-react'
import type { CallCenterTenantCard, TenantContact } from '@/services/api/callCenter'
import { Button } from '@/ui/Button'
import { whyNotDialable } from '../call/dialRules'
import type { CallDialer } from '../call/useCallDialer'
import { copyNumber } from '../copyNumber'
import type { Viewer } from '../useViewer'

interface ContactCardProps {
  contact: TenantContact
  card: CallCenterTenantCard
  viewer: Viewer
  dialer: CallDialer
}

/** A contact of a business, and the ways to reach them. */
export function ContactCard({ contact, card, viewer, dialer }: ContactCardProps) {
  const { label, name, phone, normalizedPhone, email, dialable } = contact
  // Prefers the normalised number and falls back to the raw one. The dialer gets this value, while
  // the card displays and copies the raw phone.
  const phoneNumber = normalizedPhone || phone
  const reason = whyNotDialable({
    doNotCall: card.callState.doNotCall,
    isSystemAdmin: viewer.isSystemAdmin,
    hasPhone: Boolean(phoneNumber),
    dialable,
    normalizedPhone,
  })
  const { target } = dialer
  // Needs the same business and the same number, so a contact with another number doesn't look
  // busy. A manual record doesn't count, because the busy state belongs to the dial button. The
  // number must be the value passed to dial, or the comparison would fail.
  const isTarget = target?.tenantId === card.tenantId && target.phoneNumber === phoneNumber && !target.manual
  // The call state goes along only for a real call; a manual record passes undefined in its place.
  const dial = (manual: boolean) =>
    dialer.dial({ tenantId: card.tenantId, phoneNumber, manual }, card.name, manual ? undefined : card.callState)
  // Also true while any other call is being dialled. The copy button ignores it and stays usable.
  const isDisabled = reason !== undefined || dialer.isDialing
  return (
    <li className="min-w-0 rounded-md border border-line p-4">
      <p className="text-faint text-sm">{label}</p>
      <p className="truncate font-medium" title={name ?? undefined}>
        {name || '-'}
      </p>
      <p className="tabular-nums">{phone || '-'}</p>
      {email && <p className="truncate text-muted text-sm">{email}</p>}
      {dialable === false && <p className="text-amber-ink text-sm">Bu numara çağrı merkezinden aranamaz.</p>}
      <div className="mt-3 flex flex-wrap gap-2">
        <Button
          size="sm"
          icon={Phone}
          disabled={isDisabled}
          busy={isTarget && viewer.dialLabel}
          title={reason ?? viewer.dialLabel}
          onClick={() => dial(false)}
        >
          {viewer.dialLabel}
        </Button>
        {phone && (
          <Button size="sm" look="secondary" icon={Copy} title="Numarayı kopyala" onClick={() => copyNumber(phone)}>
            Kopyala
          </Button>
        )}
        <Button
          size="sm"
          look="secondary"
          icon={ClipboardPen}
          disabled={isDisabled}
          title="Sistem dışında yapılmış bir aramayı kaydet"
          onClick={() => dial(true)}
        >
          Elle kayıt
        </Button>
      </div>
    </li>
  )
}
