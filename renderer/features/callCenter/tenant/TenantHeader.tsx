/*
 * Renders the top of a business's card: who it is, what may be done with it and at which numbers
 * it can be called. The card supplies the facts, the viewer decides whether a do-not-call mark may
 * be lifted, and the dialer is passed on untouched to the contact cards. The header keeps no state
 * of its own: its buttons only call back to the parent, so a change shows once a new card comes
 * in.
 */
import { CalendarPlus, PhoneOff, StickyNote } from 'lucide-react'
import { TenantStatusBadge } from '@/features/tenants/TenantStatusBadge'
import type { CallCenterTenantCard } from '@/services/api/callCenter'
import { Button } from '@/ui/Button'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIstanbulDateTime } from '@/utils/dates'
import type { CallDialer } from '../call/useCallDialer'
import { formatIstanbulDate } from '../callTexts'
import { ONLY_ADMIN_CLEARS_MARK } from '../messages'
import type { Viewer } from '../useViewer'
import { ContactCard } from './ContactCard'

interface TenantHeaderProps {
  card: CallCenterTenantCard
  viewer: Viewer
  dialer: CallDialer
  onAddNote: () => void
  onPlanCallback: () => void
  onChangeMark: () => void
}

export function TenantHeader({ card, viewer, dialer, onAddNote, onPlanCallback, onChangeMark }: TenantHeaderProps) {
  // The mark is asymmetric. While it is off, the button that sets it shows whoever the viewer is;
  // once it is on, only a system administrator gets the button that lifts it, and others read a
  // sentence in its place.
  const { doNotCall } = card.callState
  return (
    <section className="rounded-lg border border-line bg-surface p-4">
      <div className="flex flex-wrap items-start gap-3">
        <About card={card} />
        <div className="flex flex-wrap items-center gap-3">
          <Button look="secondary" icon={StickyNote} onClick={onAddNote}>
            Not ekle
          </Button>
          <Button look="secondary" icon={CalendarPlus} onClick={onPlanCallback}>
            Tekrar arama planla
          </Button>
          {doNotCall && !viewer.isSystemAdmin ? (
            <p className="text-faint text-sm">{ONLY_ADMIN_CLEARS_MARK}</p>
          ) : (
            <Button
              look="secondary"
              icon={PhoneOff}
              className={doNotCall ? '' : 'text-red-ink!'}
              onClick={onChangeMark}
            >
              {doNotCall ? 'Aranmasın işaretini kaldır' : 'Aranmasın olarak işaretle'}
            </Button>
          )}
        </div>
      </div>
      {card.contacts.length === 0 ? (
        <p className="mt-4 text-muted">Kayıtlı iletişim numarası yok.</p>
      ) : (
        <ul className="mt-4 grid gap-3 cw-md:grid-cols-2">
          {card.contacts.map(contact => (
            <ContactCard
              key={`${contact.kind} ${contact.phone}`}
              contact={contact}
              card={card}
              viewer={viewer}
              dialer={dialer}
            />
          ))}
        </ul>
      )}
    </section>
  )
}

function About({ card }: { card: CallCenterTenantCard }) {
  const { doNotCall, doNotCallReason } = card.callState
  // A missing name and one made of blanks both end up falsy, so the badge for a call in progress
  // is left out rather than shown without a name.
  const caller = card.inProgressByAgentName?.trim()
  // Empty parts drop out before joining: Kadıköy and İstanbul give "Kadıköy, İstanbul", a city
  // alone gives "İstanbul", and neither gives "-". The dash is a non-empty string, so it survives
  // the second filter below and the line then reads "- · address".
  const place = [card.district, card.city].filter(Boolean).join(', ') || '-'
  return (
    <div className="min-w-0 flex-1 basis-72">
      <h1 className="font-semibold text-2xl wrap-anywhere">{card.name}</h1>
      <p className="text-muted">{[place, card.address].filter(Boolean).join(' · ')}</p>
      <p className="mt-2 flex flex-wrap items-center gap-2">
        <TenantStatusBadge status={card.status} />
        {card.resellerName && <ToneBadge tone="purple">Bayi: {card.resellerName}</ToneBadge>}
        {caller && (
          <ToneBadge
            tone="blue"
            title={card.inProgressStartedAt ? formatIstanbulDateTime(card.inProgressStartedAt) : undefined}
          >
            {caller} arıyor
          </ToneBadge>
        )}
        {doNotCall && <ToneBadge tone="red">Aranmasın</ToneBadge>}
        <span className="text-faint text-sm">Kayıt: {formatIstanbulDate(card.createdAt)}</span>
      </p>
      {doNotCall && doNotCallReason && <p className="mt-1 text-red-ink">Sebep: {doNotCallReason}</p>}
    </div>
  )
}
