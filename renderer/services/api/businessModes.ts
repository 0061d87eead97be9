import { type CallOptions, get, getList, once, path, post, put, remove, unwrapped } from '../http/calls'

export interface BusinessMode {
  id: string
  name: string
  /** Picks the tiles, the icon and the look. */
  themeKey: string
  moduleKeys: string[]
  /** Provided by the service: only its modules can be changed. */
  isBuiltIn?: boolean
  isActive?: boolean
}

export type BusinessModeInput = Pick<BusinessMode, 'name' | 'themeKey' | 'moduleKeys'>

export const businessModesApi = {
  getAll: ({ signal }: Pick<CallOptions, 'signal'> = {}) =>
    getList<BusinessMode>('/business-modes', undefined, { timeout: 15_000, signal }),
  getActive: () => unwrapped(get<BusinessMode | null>('/business-modes/active')),
  create: (data: BusinessModeInput, idempotencyKey: string) =>
    post<BusinessMode>('/business-modes', data, once(idempotencyKey)),
  update: (id: string, data: BusinessModeInput) => put(path`/business-modes/${id}`, data),
  remove: (id: string) => remove(path`/business-modes/${id}`),
  activate: (id: string) => put(path`/business-modes/${id}/activate`),
  deactivate: () => put('/business-modes/deactivate'),
}
