/*
 * Shows the businesses of the call queue, where a row leads to the business's card and its buttons
 * dial or open that card. The columns are built inside the component because their cells need the
 * dialer, the viewer and the navigation. The dial rules decide per row whether the call button
 * works, and the shared dialer blocks the buttons of the other rows too while it is dialling.
 * Small helpers below turn the remaining fields into text and badges.
 */
import { Check, CreditCard, Phone } from 'lucide-react'
import { useNavigate } from 'react-router'
import { TenantStatusBadge } from '@/features/tenants/TenantStatusBadge'
import type { QueueTenant } from '@/services/api/callCenter'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIstanbulDateTime } from '@/utils/dates'
import { CallOutcomeBadge } from '../badges'
import { whyNotCallable } from '../call/dialRules'
import type { CallDialer } from '../call/useCallDialer'
import type { Viewer } from '../useViewer'
import { isSettled, queueTenantBadges } from './tenantBadges'

interface QueueTableProps {
  tenants: readonly QueueTenant[]
  /**
   * The caller decides the route; a click on the row and the card button both go through it.
   */
  cardPath: (tenantId: string) => string
  dialer: CallDialer
  viewer: Viewer
}

export function QueueTable({ tenants, cardPath, dialer, viewer }: QueueTableProps) {
  const navigate = useNavigate()
  const openCard = ({ tenantId }: QueueTenant) => navigate(cardPath(tenantId))
  const columns: Column<QueueTenant>[] = [
    {
      header: 'İşletme',
      cell: ({ name, district, city, status }) => (
        <>
          <span className="block font-medium wrap-anywhere">{name}</span>
          <span className="block text-muted text-sm">{placeOf(district, city)}</span>
          <TenantStatusBadge status={status} />
        </>
      ),
    },
    {
      header: 'Sahip / Telefon',
      from: 'lg',
      noteLabel: 'Sahip',
      // Puts owner and phone on one line. An owner "A" without numbers gives "A · Telefon yok";
      // without an owner the separator drops out too. The owner's phone goes before the contact's.
      note: ({ ownerName, ownerPhone, contactPhone }) =>
        [ownerName, ownerPhone || contactPhone || 'Telefon yok'].filter(Boolean).join(' · '),
      cell: ({ ownerName, ownerPhone, contactPhone }) => (
        <>
          <span className="block">{ownerName || '-'}</span>
          <span className="whitespace-nowrap text-muted tabular-nums">
            {ownerPhone || contactPhone || 'Telefon yok'}
          </span>
        </>
      ),
    },
    { header: 'Son arama', from: 'sm', cell: tenant => <LastCall {...tenant} /> },
    {
      header: 'Sonraki geri arama',
      from: 'xl',
      // The red comes from the flag in the row, not from comparing the date with the clock here,
      // so both must arrive together.
      cell: ({ nextCallbackAt, hasOverdueCallback }) =>
        nextCallbackAt ? (
          <span className={hasOverdueCallback ? 'font-semibold text-red-ink' : ''}>
            {formatIstanbulDateTime(nextCallbackAt)}
          </span>
        ) : (
          '-'
        ),
      // Without a callback this yields the empty value itself, not the "-" of the cell.
      note: ({ nextCallbackAt }) => nextCallbackAt && formatIstanbulDateTime(nextCallbackAt),
    },
    { header: 'Durum', from: 'xs', cell: tenant => <States tenant={tenant} /> },
    {
      header: 'İşlem',
      isActions: true,
      cell: tenant => {
        // Undefined means that the business may be called. Otherwise the text does two jobs: it
        // disables the button and becomes its tooltip, so the agent learns why.
        const reason = whyNotCallable(tenant, viewer.isSystemAdmin)
        // Compares only the business, so the row shows as busy whichever of its numbers is the
        // target. The call started here passes null as the number, even though the table displays
        // one.
        const isTarget = dialer.target?.tenantId === tenant.tenantId
        return (
          <div className="flex flex-col gap-2 cw-xl:flex-row">
            <Button
              size="sm"
              icon={Phone}
              disabled={reason !== undefined || dialer.isDialing}
              busy={isTarget && 'Ara'}
              title={reason ?? viewer.dialLabel}
              onClick={() => dialer.dial({ tenantId: tenant.tenantId, phoneNumber: null }, tenant.name, tenant)}
            >
              Ara
            </Button>
            <Button size="sm" look="secondary" icon={CreditCard} title="İşletme kartı" onClick={() => openCard(tenant)}>
              Kart
            </Button>
          </div>
        )
      },
    },
  ]
  return (
    <DataTable
      label="Arama Kuyruğu"
      rows={tenants}
      columns={columns}
      rowKey={({ tenantId }) => tenantId}
      rowClass={({ doNotCall }) => (doNotCall ? 'text-muted' : '')}
      onRowClick={openCard}
    />
  )
}

/**
 * Skips null, undefined and empty parts: a district and a city are joined as "district, city", a
 * city alone stands without a comma, and nothing at all gives "-".
 */
const placeOf = (...parts: (string | null | undefined)[]) => parts.filter(Boolean).join(', ') || '-'

/**
 * The date alone decides between the two forms; without it the text is "Aranmadı", whatever
 * callCount holds.
 */
const LastCall = ({ lastCallAt, lastCallOutcome, callCount }: QueueTenant) =>
  lastCallAt ? (
    <span className="flex flex-wrap items-center gap-x-2">
      {formatIstanbulDateTime(lastCallAt)}
      <CallOutcomeBadge value={lastCallOutcome} />
      <span className="text-faint text-sm">{callCount} arama</span>
    </span>
  ) : (
    'Aranmadı'
  )

/**
 * The label serves as the React key, so two badges of one business must not have the same text.
 * The tick can stand beside the badge of a call in progress, because isSettled doesn't look at
 * that.
 */
const States = ({ tenant }: { tenant: QueueTenant }) => (
  <span className="flex flex-wrap gap-1">
    {queueTenantBadges(tenant).map(({ label, tone }) => (
      <ToneBadge key={label} tone={tone}>
        {label}
      </ToneBadge>
    ))}
    {isSettled(tenant) && <Check size={16} aria-label="Bekleyen iş yok" className="text-faint" />}
  </span>
)
