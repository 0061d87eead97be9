/*
 * Loads the usage report through the tenants API and shows it in the shared view, with no action
 * for a row.
 */
import { useQuery } from '@tanstack/react-query'
import { tenantsApi } from '@/services/api/tenants'
import { UsageReportView } from './usage/UsageReportView'
import { withTotals } from './usage/usageReport'

/** The usage report for administrators, in the main layout. */
export default function TenantUsageReportPage() {
  const query = useQuery({
    queryKey: ['tenants-usage-report'],
    // The totals are added before caching, so renders don't repeat the sum.
    queryFn: async () => withTotals(await tenantsApi.getUsageReport()),
    meta: { shows: ['businesses'] },
  })
  return <UsageReportView query={query} subtitle="Tum işletmelerin kullanım verileri" />
}
