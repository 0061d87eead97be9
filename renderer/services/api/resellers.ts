import { getPage } from '../http/calls'

/** Sells the platform to businesses, and looks after them. */
export interface Reseller {
  id: string
  name: string
}

export const resellersApi = {
  getAll: (filter?: object) => getPage<Reseller>('/resellers', filter),
}
