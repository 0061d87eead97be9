import { useQuery } from '@tanstack/react-query'
import { memo } from 'react'
import { tenantCountQuery } from '@/services/api/tenants'
import { TENANT_LIST_STATUS_LABELS, TenantStatus } from '@/services/enums/users'
import { KpiTile } from '@/ui/KpiTile'

const STATUSES = [
  { status: TenantStatus.Active, tone: 'positive' },
  { status: TenantStatus.Suspended, tone: 'negative' },
  { status: TenantStatus.PendingApproval, tone: 'warning' },
] as const

/** `total` counts the businesses that match the list's filters, the other tiles all businesses in a status. */
export const TenantCounts = memo(({ total }: { total: number | undefined }) => (
  <div className="mb-4 grid grid-cols-2 gap-3 cw-sm:grid-cols-4">
    <KpiTile label="Toplam" value={total ?? '-'} />
    {STATUSES.map(shown => (
      <StatusCount key={shown.status} {...shown} />
    ))}
  </div>
))

function StatusCount({ status, tone }: (typeof STATUSES)[number]) {
  const { data, isLoading } = useQuery(tenantCountQuery(status))
  return (
    <KpiTile label={TENANT_LIST_STATUS_LABELS[status] ?? ''} value={data ?? '-'} tone={tone} isLoading={isLoading} />
  )
}
