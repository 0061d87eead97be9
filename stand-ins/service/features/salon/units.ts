/*
 * Manages the places for which appointments are booked and the staff assigned to them. A unit's
 * row holds its assignments as staff ids with a primary mark, and `view` turns them into names and
 * titles for the answer. The route and the seed both go through `assign`, so the same rules hold
 * for both.
 */
import { UnitType } from '@/services/enums/salon'
import type { Call } from '../../call'
import { SALON_UNITS } from '../../demo/salon'
import { del, feature, post } from '../../feature'
import { includeInactive } from '../../lists'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { change, resource } from '../../resources'
import { type RowOf, table } from '../../tables'
import { staff, staffFullName } from '../staff/staff'

interface Assignment {
  staffId: string
  isPrimary: boolean
}

/** Chairs, rooms and other places for which appointments are booked. */
export const units = table({
  name: '',
  number: 1,
  type: UnitType.Chair,
  description: '',
  isActive: true,
  assignments: [] as Assignment[],
})
type Unit = RowOf<typeof units>

/** Assigns a member to a unit. A new primary member replaces the previous one. */
function assign(tenant: Tenant, unit: Unit, { staffId, isPrimary }: Assignment) {
  // Checked before the list is touched, so a refusal leaves the assignments as they were.
  if (!staff(tenant).get(staffId).isActive) throw invalid('Pasif personel atanamaz.')
  // Leaving out the member's own entry keeps a repeated assignment from appearing twice; it
  // updates the mark and moves the member to the end.
  const others = unit.assignments.filter(assigned => assigned.staffId !== staffId)
  // With A as primary, assigning B as primary gives A false and B true; assigning B without the
  // mark leaves A primary.
  unit.assignments = [
    ...others.map(assigned => ({ ...assigned, isPrimary: assigned.isPrimary && !isPrimary })),
    { staffId, isPrimary },
  ]
}

const view = ({ assignments, ...unit }: Unit, { service, tenant }: Call) => ({
  ...unit,
  assignedStaff: assignments.map(({ staffId, isPrimary }) => {
    // Looked up for each answer, so a changed name or title shows without touching the unit.
    const member = staff(tenant).get(staffId)
    return { staffId, staffName: staffFullName(service, member), title: member.title, isPrimary }
  }),
})

feature({
  module: 'chairs',
  routes: [
    resource('/chairs', units, {
      shape: 'array',
      filters: { includeInactive },
      optional: ['description'],
      view,
      check({ name, number }) {
        if (!name.trim()) throw invalid('Birim adı zorunludur.')
        if (number < 1) throw invalid('Birim numarası 1 veya daha büyük olmalıdır.')
      },
    }),
    change('PUT', '/chairs/:id/status', units),
    post('/chairs/:id/assign-staff', ({ tenant, body }, id) =>
      assign(tenant, units(tenant).get(id), { staffId: body.text('staffId'), isPrimary: body.flag('isPrimary', true) }),
    ),
    del('/chairs/:id/unassign-staff/:staffId', ({ tenant }, id, staffId) => {
      const unit = units(tenant).get(id)
      // A member who isn't assigned changes nothing here. Removing the primary one doesn't promote
      // another.
      unit.assignments = unit.assignments.filter(assigned => assigned.staffId !== staffId)
    }),
  ],
  seed({ restaurant, salon }) {
    units(restaurant).add({ name: 'Bahçe salonu', type: UnitType.Salon })
    // `staffIds` is taken out so that it doesn't end up in the unit's row; units without staff get
    // an empty list.
    for (const { staffIds = [], ...details } of SALON_UNITS) {
      const unit = units(salon).add(details)
      // The first member becomes primary, and the later ones pass false so that the mark stays
      // there.
      for (const [index, staffId] of staffIds.entries()) assign(salon, unit, { staffId, isPrimary: index === 0 })
    }
  },
})
