/*
 * Builds the address routes for one kind of owner. Each call of addressRoutes makes its own table,
 * in which ownerId ties a row to its owner, and returns the table along with the routes.
 */
import { AddressType } from '@/services/enums/addresses'
import { get, post, put, type Route } from '../../feature'
import type { Tenant } from '../../people'
import { resource } from '../../resources'
import { type RowOf, type Table, table } from '../../tables'

const addressBook = () =>
  table({
    ownerId: '',
    addressType: AddressType.Main,
    addressTitle: '',
    address: '',
    city: '',
    district: '',
    postalCode: '',
    countryCode: 'TR',
    isDefault: false,
  })

/** The saved addresses of customers or of suppliers. One of each owner may be the default. */
export function addressRoutes(path: string, owners: (tenant: Tenant) => Table<object>) {
  const addresses = addressBook()
  const addressesOf = (tenant: Tenant, ownerId: string) =>
    addresses(tenant).all.filter(address => address.ownerId === ownerId)
  const makeDefault = (tenant: Tenant, chosen: RowOf<typeof addresses>) => {
    // Going through all of the owner's rows clears the former default in the same pass. The
    // comparison is by identity, so the chosen row must be the stored object: a copy would leave
    // the owner without a default.
    for (const address of addressesOf(tenant, chosen.ownerId)) address.isDefault = address === chosen
  }
  const routes: Route[] = [
    get(`${path}/:id/addresses`, ({ tenant }, id) => addressesOf(tenant, owners(tenant).get(id).id)),
    post(`${path}/:id/addresses`, ({ tenant, body }, id) => {
      const draft = addresses(tenant).draft(body.raw)
      // ownerId comes after the spread, so the owner in the path wins over one in the body.
      const address = addresses(tenant).add({ ...draft, ownerId: owners(tenant).get(id).id })
      if (address.isDefault) makeDefault(tenant, address)
      return address
    }),
    ...resource(`${path}/addresses`, addresses, {
      only: ['update', 'remove'],
      optional: ['address', 'city', 'district', 'postalCode'],
    }),
    put(`${path}/addresses/:id/set-default`, ({ tenant }, id) => makeDefault(tenant, addresses(tenant).get(id))),
  ]
  return { addresses, routes }
}
