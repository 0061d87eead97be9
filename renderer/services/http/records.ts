import { get, getPage, once, path, post, put, remove, unwrapped } from './calls'

/** The usual requests of a family of records: a page of them, one, and its creation, change and deletion. */
export function recordsAt<Row, Input, Filter extends object, Created = void>(family: string) {
  const at = (id: string) => `${family}${path`/${id}`}`
  return {
    getAll: (filter: Filter) => getPage<Row>(family, filter),
    getById: (id: string) => unwrapped(get<Row>(at(id))),
    create: (data: Input, idempotencyKey?: string) => post<Created>(family, data, once(idempotencyKey)),
    update: (id: string, data: Input) => put(at(id), data),
    delete: (id: string) => remove(at(id)),
  }
}
