/*
 * Shows two panels about one business from its card alone, without loading or keeping anything:
 * how much it uses, and how calls to it stand. The first panel runs through a fixed list of
 * counters; the second is built from small label-and-value rows and ends with the log of
 * do-not-call changes if there is one. The time of the next callback comes from the call state but
 * the reason below it from the list of pending callbacks, so that line joins two sources.
 */
import type { ReactNode } from 'react'
import type { CallCenterTenantCard } from '@/services/api/callCenter'
import { Panel } from '@/ui/Panel'
import { formatIstanbulDateTime } from '@/utils/dates'
import { formatInteger } from '@/utils/numbers'
import { CallOutcomeBadge } from '../badges'
import { firstCallback } from '../callbacks/callbackRights'

/**
 * Pairs of a counter's name in card.usage and its label, in the order shown. Because of "as const"
 * the names stay literal types, so usage[name] is checked and a name that usage lacks fails to
 * compile.
 */
const USAGE = [
  ['customerCount', 'Müşteri'],
  ['appointmentCount', 'Randevu'],
  ['staffCount', 'Personel'],
  ['smsSent', 'SMS'],
  ['emailSent', 'E-posta'],
] as const

/** How much the business uses the program, and how it was called so far. */
export const TenantSummary = ({ card }: { card: CallCenterTenantCard }) => {
  const { usage, callState, doNotCallHistory, pendingCallbacks } = card
  return (
    <div className="grid gap-4 cw-xl:grid-cols-2">
      <Panel title="Kullanım özeti">
        <dl className="grid grid-cols-3 gap-3 cw-sm:grid-cols-5">
          {USAGE.map(([name, label]) => (
            <div key={name} className="flex flex-col-reverse rounded-md bg-sunken p-3 text-center">
              <dt className="text-faint text-sm">{label}</dt>
              <dd className="font-semibold text-lg tabular-nums">{formatInteger(usage[name])}</dd>
            </div>
          ))}
        </dl>
      </Panel>
      <Panel title="Arama durumu">
        <dl className="space-y-2">
          <Term label="Toplam arama">{callState.callCount}</Term>
          <Term label="Son arama">
            {callState.lastCallAt ? (
              <>
                {formatIstanbulDateTime(callState.lastCallAt)} <CallOutcomeBadge value={callState.lastCallOutcome} />
              </>
            ) : (
              'Aranmadı'
            )}
          </Term>
          <Term label="Sonraki geri arama" note={firstCallback(pendingCallbacks)?.reason}>
            <span className={callState.hasOverdueCallback ? 'font-semibold text-red-ink' : ''}>
              {formatIstanbulDateTime(callState.nextCallbackAt)}
            </span>
          </Term>
          <Term label="Açık şikayet / talep">
            {callState.openComplaintCount} / {callState.openRequestCount}
          </Term>
        </dl>
        {doNotCallHistory && doNotCallHistory.length > 0 && <MarkHistory changes={doNotCallHistory} />}
      </Panel>
    </div>
  )
}

/**
 * One entry of a description list. The note is a second dd of full width, so the wrapping row
 * pushes it below the label and the value; null, undefined or an empty text leaves it out.
 */
const Term = ({ label, note, children }: { label: string; note?: string | null; children: ReactNode }) => (
  <div className="flex flex-wrap justify-between gap-x-4">
    <dt className="text-muted">{label}</dt>
    <dd className="tabular-nums">{children}</dd>
    {note && <dd className="w-full text-muted text-sm wrap-anywhere">{note}</dd>}
  </div>
)

/**
 * The card may come without a history, hence NonNullable; TenantSummary renders this only for a
 * list with entries, so the heading never stands alone. Changes appear in the order in which they
 * arrive. Their time serves as the React key and so has to differ between entries.
 */
const MarkHistory = ({ changes }: { changes: NonNullable<CallCenterTenantCard['doNotCallHistory']> }) => (
  <section className="mt-4 border-line border-t pt-3">
    <h3 className="font-medium text-sm">“Aranmasın” geçmişi</h3>
    <ul className="mt-1 max-h-32 space-y-1 overflow-y-auto text-sm">
      {changes.map(({ doNotCall, createdAt, changedByName, reason }) => (
        <li key={createdAt} className="wrap-anywhere">
          <span className={doNotCall ? 'text-red-ink' : 'text-green-ink'}>
            {doNotCall ? 'İşaretlendi' : 'Kaldırıldı'}
          </span>{' '}
          · {formatIstanbulDateTime(createdAt)}
          {changedByName && ` · ${changedByName}`}
          {reason && ` — ${reason}`}
        </li>
      ))}
    </ul>
  </section>
)
