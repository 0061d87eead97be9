/*
 * Runs one report for a head office and each of its linked branches and returns the results side
 * by side. The calculation comes from the shared `REPORTS`, called once per business with the same
 * period.
 */
import { feature, get } from '../../feature'
import { linkedTenants } from '../../people'
import { NotBuilt } from '../../refusal'
import { REPORTS } from '../reports/reports'

feature({
  for: ['SalonOwner', 'Staff'],
  module: 'branch_system',
  // A head office sees its branches, a branch never its head office.
  routes: get('/branch-reports/:type', ({ service, tenant, query }, type) => {
    const report = REPORTS[type]
    if (!report) throw new NotBuilt(`report "${type}"`)
    const period = { startDate: query.get('startDate') ?? '', endDate: query.get('endDate') ?? '' }
    const linked = linkedTenants(service, tenant).filter(({ relationType }) => relationType === 'Child')
    // The caller's own business comes first, so one without branches still gets a single entry.
    return {
      branches: [tenant, ...linked.map(link => link.tenant)].map(business => ({
        tenantId: business.id,
        tenantName: business.name,
        city: business.city,
        isCurrentTenant: business === tenant,
        reportData: report(business, period, service),
      })),
    }
  }),
})
