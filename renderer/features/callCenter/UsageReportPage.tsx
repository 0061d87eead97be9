/*
 * Loads the usage report through the call centre API, adds the totals and opens a business's card
 * when its row is chosen. Its query key differs from that of the administrators' report, so the
 * two are cached apart.
 */
import { useQuery } from '@tanstack/react-query'
import { useNavigate } from 'react-router'
import { callCenterApi } from '@/services/api/callCenter'
import { UsageReportView } from './usage/UsageReportView'
import { withTotals } from './usage/usageReport'
import { useBasePath } from './useBasePath'

/** The usage report in the agents' own area, where a row leads to the business's card. */
export default function UsageReportPage() {
  const navigate = useNavigate()
  const { cardPath } = useBasePath()
  const query = useQuery({
    queryKey: ['call-center-usage-report'],
    queryFn: async () => withTotals(await callCenterApi.getUsageReport()),
    meta: { shows: ['businesses'] },
  })
  return (
    <UsageReportView
      query={query}
      subtitle="Tüm işletmelerin kullanım verileri — satıra tıklayınca işletme kartı açılır"
      onOpen={id => navigate(cardPath(id))}
    />
  )
}
