import { feature, get } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { TENANT_STATUS, tenants, users } from '../../people'
import { table } from '../../tables'

export const resellers = table({
  name: '',
  slug: '',
  brandName: '',
  contactEmail: '',
  contactPhone: '',
  domain: null as string | null,
  logoUrl: null as string | null,
  primaryColor: null as string | null,
  address: null as string | null,
  isCourierFleet: false,
  status: 'Active',
  createdAt: '',
})

feature({
  for: ['ResellerAdmin'],
  routes: get('/reseller-panel/me', ({ service, user }) => {
    const own = tenants(service).all.filter(tenant => tenant.resellerId === user.resellerId)
    const count = (status: number) => own.filter(tenant => tenant.status === status).length
    return {
      reseller: resellers(service).get(user.resellerId ?? ''),
      stats: {
        totalTenants: own.length,
        activeTenants: count(TENANT_STATUS.active),
        suspendedTenants: count(TENANT_STATUS.suspended),
      },
    }
  }),
  seed({ service, restaurant, suspended, people }) {
    const reseller = resellers(service).add({
      name: 'Kadıköy Kurye Hizmetleri',
      slug: 'kadikoy-kurye',
      brandName: 'Kadıköy Kurye',
      contactEmail: 'operasyon@kadikoykurye.test',
      contactPhone: '0216 000 55 20',
      address: 'Rıhtım Caddesi No: 32, Kadıköy',
      isCourierFleet: true,
      createdAt: '2024-06-10T06:00:00Z',
    })
    users(service).change(people.reseller.id, { resellerId: reseller.id })
    for (const { id } of [restaurant, suspended]) tenants(service).change(id, { resellerId: reseller.id })

    const { id: resellerId } = resellers(service).add({
      name: 'Ege Yazılım Bayiliği',
      slug: 'ege-yazilim',
      brandName: 'Ege Yazılım',
      contactEmail: 'satis@egeyazilim.test',
      contactPhone: '0232 000 66 10',
      address: 'Mithatpaşa Caddesi No: 118, Konak',
      createdAt: '2024-06-24T06:00:00Z',
    })
    for (const tenant of tenants(service).all) if (tenant.city === 'İzmir') tenant.resellerId = resellerId
  },
})

feature({
  for: ['SystemAdmin'],
  routes: get('/resellers', ({ service, query }) => pageOf(selectRows(resellers(service).all, query), query)),
})
