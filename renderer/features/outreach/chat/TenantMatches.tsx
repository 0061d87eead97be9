/*
 * Shows which tenants match the visitor's phone number, or one sentence when there is no match to
 * list. The helpers from visitorPhone derive everything from the session, so nothing is fetched
 * here. visitorMatchState chooses between list and sentence, and each Match can open its tenant's
 * page in the workspace.
 */
import { Building2, ExternalLink, MapPin } from 'lucide-react'
import { memo } from 'react'
import { TenantStatusBadge } from '@/features/tenants/TenantStatusBadge'
import type { OutreachChatSession, OutreachMatchedTenant } from '@/services/api/outreachChat'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { Button } from '@/ui/Button'
import {
  isVisitorPhoneVerified,
  matchedTenants,
  phoneSources,
  tenantName,
  unlistedMatchCount,
  VISITOR_PHONE_TEXTS,
  visitorMatchState,
} from './visitorPhone'

/** The businesses whose records hold the visitor's phone number: a hint, not proof of who is writing. */
export const TenantMatches = memo(({ session }: { session: OutreachChatSession }) => {
  // A state other than "matched" also serves as a key into VISITOR_PHONE_TEXTS, so a new state
  // needs a text under the same name. "unavailable" is the one shown in amber.
  const state = visitorMatchState(session)
  // Above 0, one last row after the listed tenants states this number; at 0 the row is left out.
  const unlisted = unlistedMatchCount(session)
  return (
    <section aria-label={VISITOR_PHONE_TEXTS.title} className="border-line border-b bg-sunken px-4 py-2 text-sm">
      <h3 className="flex items-center gap-1.5 font-medium">
        <Building2 size={14} aria-hidden />
        {VISITOR_PHONE_TEXTS.title}
      </h3>
      {state === 'matched' ? (
        <ul>
          {matchedTenants(session).map(tenant => (
            <Match key={tenant.tenantId} tenant={tenant} />
          ))}
          {unlisted > 0 && <li className="text-muted">{VISITOR_PHONE_TEXTS.moreMatches(unlisted)}</li>}
        </ul>
      ) : (
        <p className={state === 'unavailable' ? 'text-amber-ink' : 'text-muted'}>{VISITOR_PHONE_TEXTS[state]}</p>
      )}
      {isVisitorPhoneVerified(session) && <p className="text-faint text-xs">{VISITOR_PHONE_TEXTS.note}</p>}
    </section>
  )
})

function Match({ tenant }: { tenant: OutreachMatchedTenant }) {
  const navigate = useWorkspaceNavigate()
  // Serves as the visible text, as the tooltip when the text is cut off, and in the button's
  // label, so a screen reader can tell apart buttons that look the same.
  const name = tenantName(tenant)
  return (
    <li className="flex items-center gap-3 py-1">
      <div className="flex min-w-0 flex-1 flex-wrap items-center gap-x-3">
        <span className="min-w-0 truncate font-medium" title={name}>
          {name}
        </span>
        {tenant.city && (
          <span className="flex items-center gap-1 text-muted">
            <MapPin size={12} aria-hidden />
            {tenant.city}
          </span>
        )}
        <TenantStatusBadge status={tenant.status} />
        <span className="text-muted">{phoneSources(tenant)}</span>
      </div>
      <Button
        size="sm"
        look="secondary"
        icon={ExternalLink}
        aria-label={VISITOR_PHONE_TEXTS.openTenantLabel(name)}
        onClick={() => navigate(`/tenants/${tenant.tenantId}`)}
      >
        {VISITOR_PHONE_TEXTS.openTenant}
      </Button>
    </li>
  )
}
