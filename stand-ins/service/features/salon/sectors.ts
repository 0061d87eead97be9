/*
 * Offers a list of lines of business and stores which of them a business chose. The list belongs
 * to the service as a whole and the choices to the tenant; a choice carries the id of its sector,
 * which is the link between the two. Saving checks the sent ids first and then replaces the old
 * choice as a whole.
 */
import { feature, get, put } from '../../feature'
import { invalid } from '../../refusal'
import { table } from '../../tables'

/** Lines of business, shared by all businesses. */
const sectors = table({ name: '', displayOrder: 0, isActive: true })

/** The sectors that one business chose. */
export const chosenSectors = table({ isPrimary: false })

feature({
  routes: [
    get('/sectors', ({ service, query }) =>
      sectors(service).all.filter(({ isActive }) => isActive || query.get('activeOnly') !== 'true'),
    ),
    get('/sectors/tenant', ({ tenant }) =>
      chosenSectors(tenant).all.map(({ id, isPrimary }) => ({ sectorId: id, isPrimary })),
    ),
  ],
  seed({ service, restaurant, salon }) {
    const names = ['Kuaför', 'Güzellik Merkezi', 'Berber', 'Spa ve Masaj', 'Restoran', 'Kafe', 'Market', 'Butik']
    // Ids come from the position, so 'sektor-1' is the second name. Reordering the names changes
    // what the seeded choices below mean.
    for (const [displayOrder, name] of names.entries())
      sectors(service).add({ id: `sektor-${displayOrder}`, name, displayOrder })
    chosenSectors(salon).add({ id: 'sektor-1', isPrimary: true })
    chosenSectors(salon).add({ id: 'sektor-0' })
    chosenSectors(restaurant).add({ id: 'sektor-4', isPrimary: true })
  },
})

feature({
  for: ['SalonOwner'],
  routes: put('/sectors/tenant', ({ service, tenant, body }) => {
    const sectorIds = body.texts('sectorIds')
    if (sectorIds.length === 0) throw invalid('En az bir sektör seçmelisiniz.')
    // The result is not used: the lookup runs here so that, if it throws for an id, the old choice
    // is still untouched.
    for (const id of sectorIds) sectors(service).get(id)
    // Without a named primary the first sent sector takes that role.
    const primaryId = body.text('primarySectorId', '') || sectorIds[0]
    for (const { id } of chosenSectors(tenant).all) chosenSectors(tenant).remove(id)
    for (const id of sectorIds) chosenSectors(tenant).add({ id, isPrimary: id === primaryId })
  }),
})
