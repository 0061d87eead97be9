import { Ban, CircleCheck } from 'lucide-react'
import { memo, useState } from 'react'
import { useNavigate } from 'react-router'
import type { TenantListItem } from '@/services/api/tenants'
import { TenantStatus } from '@/services/enums/users'
import { useIsSystemAdmin } from '@/services/session'
import { type Column, DataTable } from '@/ui/DataTable'
import { OverflowMenu } from '@/ui/OverflowMenu'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'
import { activateTenant } from '../activateTenant'
import { SuspendQuestion } from '../SuspendQuestion'
import { TenantListStatusBadge } from '../TenantStatusBadge'

/** Memoized: typing in the search field doesn't render the table. */
export const TenantTable = memo(function TenantTable({ tenants }: { tenants: readonly TenantListItem[] }) {
  const navigate = useNavigate()
  const isSystemAdmin = useIsSystemAdmin()
  const [suspended, setSuspended] = useState<TenantListItem | null>(null)
  const activate = useWrite({ ...TEXTS, send: activateTenant, changes: ['businesses'] })
  const columns: Column<TenantListItem>[] = [
    {
      header: 'İşletme',
      cell: tenant => (
        <span className="wrap-anywhere">
          {tenant.name}
          <span className="block text-muted text-sm">{placeOf(tenant)}</span>
        </span>
      ),
    },
    {
      header: 'Iletisim',
      from: 'md',
      cell: tenant => <Contact {...tenant} />,
      note: ({ contactEmail, contactPhone }) => [contactEmail, contactPhone].filter(Boolean).join(' · '),
    },
    { header: 'Durum', cell: ({ status }) => <TenantListStatusBadge status={status} /> },
    ...(isSystemAdmin ? [RESELLER] : []),
    {
      header: 'Kayit Tarihi',
      from: 'xl',
      className: 'whitespace-nowrap',
      cell: ({ createdAt }) => formatTime(createdAt, 'd MMM yyyy'),
    },
    {
      header: 'Islemler',
      isActions: true,
      cell: tenant => (
        <OverflowMenu
          iconOnly
          label="Islemler"
          items={[
            tenant.status !== TenantStatus.Active && {
              key: 'activate',
              label: 'Aktif Et',
              icon: CircleCheck,
              disabled: activate.isPending,
              onClick: () => activate.run(tenant),
            },
            tenant.status !== TenantStatus.Suspended && {
              key: 'suspend',
              label: SUSPEND,
              icon: Ban,
              danger: true,
              onClick: () => setSuspended(tenant),
            },
          ].filter(item => item !== false)}
        />
      ),
    },
  ]
  return (
    <>
      <DataTable
        label="İşletmeler"
        rows={tenants}
        columns={columns}
        onRowClick={({ id }) => navigate(`/tenants/${id}`)}
      />
      {suspended && (
        <SuspendQuestion {...TEXTS} business={suspended} confirmText={SUSPEND} onClose={() => setSuspended(null)} />
      )}
    </>
  )
})

const SUSPEND = 'Askiya Al'
const TEXTS = { done: 'İşletme durumu guncellendi', failed: 'Durum guncellenirken hata olustu' }

const placeOf = ({ city, district }: TenantListItem) => (city && district ? `${city}, ${district}` : city || '-')

const Contact = ({ contactEmail, contactPhone }: Pick<TenantListItem, 'contactEmail' | 'contactPhone'>) => (
  <span className="inline-block max-w-64">
    <span className="block truncate" title={contactEmail ?? undefined}>
      {contactEmail || '-'}
    </span>
    <span className="block text-muted">{contactPhone || '-'}</span>
  </span>
)

const RESELLER: Column<TenantListItem> = {
  header: 'Bayi',
  from: 'lg',
  cell: ({ resellerName }) =>
    resellerName ? (
      <ToneBadge tone="indigo" title={resellerName} className="max-w-48">
        <span className="truncate">{resellerName}</span>
      </ToneBadge>
    ) : (
      <ToneBadge tone="gray">Merkez</ToneBadge>
    ),
}
