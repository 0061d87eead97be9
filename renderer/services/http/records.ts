import { get, getPage, once, path, post, put, remove, unwrapped } from './calls'

const at = (family: string, id: string) => `${family}${path`/${id}`}`

/** The writes that most families of records have. */
export const writesAt = <Input, Created = void>(family: string) => ({
  create: (data: Input, idempotencyKey: string) => post<Created>(family, data, once(idempotencyKey)),
  update: (id: string, data: Input) => put(at(family, id), data),
  delete: (id: string) => remove(at(family, id)),
})

/** The usual requests of a family of records: for a page of the list, for a single record, and the writes. */
export const recordsAt = <Row, Input, Filter extends object, Created = void>(family: string) => ({
  getAll: (filter: Filter) => getPage<Row>(family, filter),
  getById: (id: string) => unwrapped(get<Row>(at(family, id))),
  ...writesAt<Input, Created>(family),
})
