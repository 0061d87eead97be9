/*
 * Serves the partners that cases can be assigned to, with figures worked out from those cases on
 * each request. The list is open to users of the consulting modules, while the details and changes
 * are for the owner. Both views build on casesOf and viewPartner, so their case counts agree.
 */
import {
  CASE_STATUS_LABELS,
  ConsultingCaseStatus as CaseStatus,
  PARTNER_TYPE_LABELS,
} from '@/services/enums/consulting'
import { roundMoney, sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get } from '../../feature'
import { includeInactive, pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { resource } from '../../resources'
import type { RowOf } from '../../tables'
import { CONSULTING_MODULES, cases, customerName, isLira, netFee, partners, refused, requireRecord } from './records'

type Partner = RowOf<typeof partners>

/**
 * Links through the partnerId of the cases; a partner's own row holds no list of them.
 */
const casesOf = (tenant: Tenant, { id }: Partner) => cases(tenant).all.filter(({ partnerId }) => partnerId === id)

const viewPartner = (tenant: Tenant, partner: Partner) => ({
  ...partner,
  partnerTypeName: PARTNER_TYPE_LABELS[partner.partnerType],
  caseCount: casesOf(tenant, partner).length,
})

/** Staff may choose a partner, but only the owner sees the commission. */
function list({ tenant, user, query }: Call) {
  const found = selectRows(partners(tenant).all, query, {
    search: ['name', 'country', 'city', 'contactPerson'],
    filters: { includeInactive },
  })
  // Inactive partners appear only when the query asks for them with exactly "true". The filter
  // runs before pageOf, so hidden partners take up no places on a page.
  const page = pageOf(
    found.filter(({ isActive }) => isActive || query.get('includeInactive') === 'true'),
    query,
  )
  const items = page.items.map(partner => viewPartner(tenant, partner))
  if (user.role === 'SalonOwner') return { ...page, items }
  // Takes the rate out of the response itself, so it never reaches the browser of another role.
  return { ...page, items: items.map(({ commissionRate: _, ...shown }) => shown) }
}

const MOST_RECENT = 10

function detail(tenant: Tenant, partner: Partner) {
  const own = casesOf(tenant, partner)
  // Cancelled cases earn no commission, and amounts in other currencies can't be added to lira.
  const earning = own.filter(row => isLira(row) && row.status !== CaseStatus.Cancelled)
  // The rate is a percentage of the fee after discount: a fee of 10,000 less 1,000 at a rate of 10
  // gives 900. A partner without a rate gets 0. Rounding waits until the result is returned.
  const commission = (sumMoney(earning.map(netFee)) * (partner.commissionRate ?? 0)) / 100
  return {
    ...viewPartner(tenant, partner),
    activeCaseCount: own.filter(({ status }) => status === CaseStatus.Active).length,
    totalAgreedFee: sumMoney(own.filter(isLira).map(({ agreedFee }) => agreedFee)),
    estimatedCommission: roundMoney(commission),
    recentCases: own
      .slice(-MOST_RECENT)
      .reverse()
      .map(({ id, caseNo, title, customerId, startDate, agreedFee, currency, status }) => ({
        id,
        caseNo,
        title,
        customerName: customerName(tenant, customerId),
        startDate,
        agreedFee,
        currency,
        statusName: CASE_STATUS_LABELS[status],
      })),
  }
}

feature({ module: CONSULTING_MODULES, routes: get('/consulting/partners', list) })

feature({
  for: ['SalonOwner'],
  routes: [
    get('/consulting/partners/:id', ({ tenant }, id) =>
      detail(tenant, requireRecord(partners(tenant).find(id), 'PARTNER_NOT_FOUND')),
    ),
    resource('/consulting/partners', partners, {
      only: ['create', 'update', 'remove'],
      beforeRemove(partner, { tenant }) {
        // Removing a partner that a case still names would leave that case with a dangling
        // partnerId, so even a closed case blocks it.
        if (casesOf(tenant, partner).length > 0) throw refused('PARTNER_IN_USE')
      },
    }),
  ],
})
