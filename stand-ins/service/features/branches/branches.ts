/*
 * Manages a business's branches and which staff work in them. Access is set per feature, so the
 * routes are split: office roles read their own branches, owner and staff list them all, and only
 * the owner changes them. The rules together keep the default branch open and in place:
 * `checkBranch` stops it from being closed, `beforeRemove` from being deleted, and the set-default
 * route takes open branches only and clears the flag on the others.
 */
import { feature, get, OFFICE_ROLES, post } from '../../feature'
import { conflict, invalid } from '../../refusal'
import { change, resource } from '../../resources'
import { type RowOf, table } from '../../tables'
import { staff } from '../staff/staff'

export const branches = table({
  name: '',
  code: '',
  phone: '',
  city: '',
  district: '',
  address: '',
  isDefault: false,
  isActive: true,
})

function checkBranch(branch: RowOf<typeof branches>, { tenant }: { tenant: object }) {
  if (!branch.name.trim()) throw invalid('Şube adı zorunludur.')
  if (branch.isDefault && !branch.isActive) throw conflict('Varsayılan şube pasif yapılamaz.')
  // Leaves out the branch itself, so it can be saved under its present name. The comparison is
  // exact: names that differ in case count as different.
  const isTaken = branches(tenant).all.some(other => other.id !== branch.id && other.name === branch.name)
  if (isTaken) throw conflict('Bu adda bir şube zaten var.')
}

feature({
  for: OFFICE_ROLES,
  routes: [
    get('/branches/my', ({ maybeTenant, user }) => {
      if (!maybeTenant) return []
      const assigned = user.staffId ? staff(maybeTenant).find(user.staffId)?.branchIds : undefined
      const open = branches(maybeTenant).all.filter(branch => branch.isActive)
      // No assignment means no restriction: such users get every open branch. Someone assigned
      // only to closed branches gets an empty list.
      return assigned?.length ? open.filter(branch => assigned.includes(branch.id)) : open
    }),
  ],
})

// `signedIn`: users with view-only access to a linked business choose a branch there, too.
feature({
  for: 'signedIn',
  routes: post('/branches/set-active', ({ tenant, body }) => {
    // Stores nothing; the request just confirms that the branch may be chosen.
    if (!branches(tenant).get(body.text('branchId')).isActive) throw conflict('Bu şube kullanımda değil.')
  }),
})

feature({
  routes: resource('/branches', branches, { only: ['list'], shape: 'array' }),
  // The restaurant gets a default, a second open branch and a closed one, in the order that the
  // tests count on.
  seed({ restaurant, salon }) {
    branches(restaurant).add({
      name: 'Moda Şubesi',
      code: 'MODA',
      phone: '0216 000 14 52',
      city: 'İstanbul',
      district: 'Kadıköy',
      address: 'Moda Caddesi No: 84',
      isDefault: true,
    })
    branches(restaurant).add({
      name: 'Çarşı Dükkânı',
      code: 'DKN',
      phone: '0216 000 14 53',
      city: 'İstanbul',
      district: 'Kadıköy',
      address: 'Güneşli Bahçe Sokak No: 17',
    })
    branches(restaurant).add({
      name: 'Yeldeğirmeni Şubesi',
      code: 'YEL',
      city: 'İstanbul',
      district: 'Kadıköy',
      isActive: false,
    })
    branches(salon).add({
      name: 'Bağlarbaşı Şubesi',
      code: 'BAG',
      phone: '0216 000 38 07',
      city: 'İstanbul',
      district: 'Üsküdar',
      address: 'Gazi Caddesi No: 41 Kat: 2',
      isDefault: true,
    })
  },
})

feature({
  for: ['SalonOwner'],
  routes: [
    resource('/branches', branches, {
      only: ['create', 'update', 'remove'],
      optional: ['code', 'phone', 'city', 'district', 'address'],
      check: checkBranch,
      beforeRemove(branch) {
        if (branch.isDefault) throw conflict('Varsayılan şube silinemez.')
      },
    }),
    change('POST', '/branches/:id/set-default', branches, {
      from: { isActive: [true] },
      to: { isDefault: true },
      others: { isDefault: false },
    }),
    get('/branches/staff/:staffId', ({ tenant }, staffId) => staff(tenant).get(staffId).branchIds),
    post('/branches/assign-staff', ({ tenant, body }) => {
      const branchIds = body.texts('branchIds')
      // An empty list lifts the restriction in `/branches/my` instead of taking all branches away,
      // so it has to be asked for with `allowClearAll`.
      if (branchIds.length === 0 && !body.flag('allowClearAll', false)) throw invalid('En az bir şube seçmelisiniz.')
      // Every id is looked up before the staff record changes, so that an unknown branch isn't
      // saved with the others.
      for (const id of branchIds) branches(tenant).get(id)
      staff(tenant).change(body.text('staffId'), { branchIds })
    }),
  ],
})
