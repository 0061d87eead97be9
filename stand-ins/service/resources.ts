import type { Call } from './call'
import { del, get, post, put, type Route } from './feature'
import { type ListRules, pageOf, selectRows } from './lists'
import { conflict } from './refusal'
import { overlay, type Stored, type Table } from './tables'

type TableOf<T extends object> = (owner: object) => Table<T>

interface ResourceOptions<T extends object> extends ListRules<T> {
  /**
   * `paged`: items with their paging fields. `value`: the page is wrapped in `value`, and so is each single record.
   * `array`: the items alone.
   */
  shape?: 'paged' | 'value' | 'array'
  /** Leaves out the operations that the feature answers itself or doesn't have. */
  only?: ('list' | 'read' | 'create' | 'update' | 'remove')[]
  /** Fields of the client's form that it leaves out when they are empty: an update without them clears them. */
  optional?: (keyof T & string)[]
  /** Turns a stored record into the one that the client reads, for example by adding computed fields. */
  view?: (row: Stored<T>, call: Call) => unknown
  /** Refuses a new or changed record before it is stored. */
  check?: (row: Stored<T>, call: Call) => void
  /** Refuses the removal, or cleans up references to the record. */
  beforeRemove?: (row: Stored<T>, call: Call) => void
}

/** List, read, create, update and remove under one path. */
export function resource<T extends object>(path: string, rows: TableOf<T>, options: ResourceOptions<T> = {}): Route[] {
  const { shape = 'paged', only, view = row => row, optional = [], check, beforeRemove } = options
  const wrap = (value: unknown) => (shape === 'value' ? { value } : value)

  const routes = {
    list: get(path, call => {
      const page = pageOf(selectRows(rows(call.tenant).all, call.query, options), call.query)
      const items = page.items.map(row => view(row, call))
      return shape === 'array' ? items : wrap({ ...page, items })
    }),
    read: get(`${path}/:id`, (call, id) => wrap(view(rows(call.tenant).get(id), call))),
    create: post(path, call => {
      const table = rows(call.tenant)
      const row = table.draft(call.body.raw)
      check?.(row, call)
      return wrap(view(table.add(row), call))
    }),
    update: put(`${path}/:id`, (call, id) => {
      const table = rows(call.tenant)
      const blank = structuredClone(table.blank)
      const emptied = Object.fromEntries(optional.map(field => [field, blank[field]]))
      const changed = overlay({ ...table.get(id), ...emptied }, blank, call.body.raw)
      check?.(changed, call)
      return wrap(view(table.change(id, changed), call))
    }),
    remove: del(`${path}/:id`, (call, id) => {
      const table = rows(call.tenant)
      beforeRemove?.(table.get(id), call)
      table.remove(id)
    }),
  }
  return Object.entries(routes).flatMap(([name, route]) => (!only || only.some(kept => kept === name) ? [route] : []))
}

/** One record that is read and written whole, such as a settings page. */
export function settings<T extends object>(path: string, rows: TableOf<T>): Route[] {
  return [
    get(path, ({ tenant }) => rows(tenant).single),
    put(path, ({ tenant, body }) => overlay(rows(tenant).single, rows(tenant).blank, body.raw)),
  ]
}

interface Step<T> {
  /** Values that the record must have before the step; any other is refused as a conflict. */
  from?: { [Field in keyof T]?: T[Field][] }
  /** New values of the record. Undefined: they come from the request's body. */
  to?: Partial<T>
  /** New values of all other records, where only one may be the default or the active one. */
  others?: Partial<T>
}

/**
 * A step of a record's life: `change('POST', '/orders/:id/ship', orders, { from: { status: [1, 2] }, to: { status: 3 }
 * })`.
 */
export function change<T extends object>(
  method: 'POST' | 'PUT' | 'PATCH',
  path: string,
  rows: TableOf<T>,
  { from = {}, to, others }: Step<T> = {},
): Route {
  const handle = ({ tenant, body }: Call, id: string) => {
    const table = rows(tenant)
    const row = table.get(id)
    const fits = Object.entries(from).every(
      ([field, allowed]) => Array.isArray(allowed) && allowed.includes(Reflect.get(row, field)),
    )
    if (!fits) throw conflict('Kayıt bu işlem için uygun durumda değil.')
    if (others) for (const other of table.all) Object.assign(other, others)
    return to ? Object.assign(row, to) : overlay(row, table.blank, body.raw)
  }
  return { method, path, handle }
}
