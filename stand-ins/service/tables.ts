import { randomUUID } from 'node:crypto'
import { isRecord } from '@bridge/foreignData'
import { invalid, notFound } from './refusal'

export type Stored<T extends object> = T & { id: string }
export type RowOf<Handle> = Handle extends (owner: object) => Table<infer T> ? Stored<T> : never

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : typeof value)

/**
 * Copies the fields that a client sent. A field that the blank record has must keep its kind, so that rules can rely on
 * it (a null blank takes anything); an emptied field falls back to the blank; further fields are kept as they came.
 */
export function overlay<T extends object>(target: T, blank: object, incoming: unknown): T {
  if (!isRecord(incoming)) throw invalid('Geçersiz istek.')
  const expected = new Map(Object.entries(blank))
  const accepted = Object.entries(incoming).flatMap(([name, value]) => {
    if (name === 'id') return []
    const standard = expected.get(name)
    if (standard === undefined || standard === null) return [[name, value]]
    if (value === null) return [[name, structuredClone(standard)]]
    if (kindOf(value) !== kindOf(standard)) throw invalid(`"${name}" alanı geçersiz.`)
    return [[name, value]]
  })
  return Object.assign(target, Object.fromEntries(accepted))
}

export class Table<T extends object> {
  readonly #rows = new Map<string, Stored<T>>()
  #added = 0

  /**
   * Whether a shallow copy of the blank is enough for a new record. A deep one is slow, and a demo has many thousands
   * of records.
   */
  readonly #isFlat: boolean

  constructor(readonly blank: T) {
    this.#isFlat = Object.values(blank).every(value => typeof value !== 'object' || value === null)
  }

  get all() {
    return [...this.#rows.values()]
  }

  /**
   * For numbers that users see. Removed records count too: otherwise a new record could get the number of an older one.
   */
  get nextNumber() {
    return this.#added + 1
  }

  find(id: string) {
    return this.#rows.get(id)
  }

  get(id: string) {
    const row = this.#rows.get(id)
    if (!row) throw notFound()
    return row
  }

  /** The first record with these fields. */
  getBy(fields: Partial<Stored<T>>) {
    const wanted = Object.entries(fields)
    const row = this.all.find(row => wanted.every(([name, value]) => Reflect.get(row, name) === value))
    if (!row) throw new Error(`No record with ${JSON.stringify(fields)}`)
    return row
  }

  /** The record of something that exists once, such as a settings page. */
  get single() {
    return this.all[0] ?? this.add({})
  }

  /** A new record with the fields that a client sent, not stored yet. */
  draft(incoming: unknown): Stored<T> {
    return Object.assign(overlay(structuredClone(this.blank), this.blank, incoming), { id: randomUUID() })
  }

  add(fields: Partial<Stored<T>>): Stored<T> {
    const blank = this.#isFlat ? { ...this.blank } : structuredClone(this.blank)
    const row = Object.assign(blank, { id: randomUUID() }, fields)
    this.#rows.set(row.id, row)
    this.#added++
    return row
  }

  change(id: string, fields: Partial<T>) {
    return Object.assign(this.get(id), fields)
  }

  remove(id: string) {
    if (!this.#rows.delete(id)) throw notFound()
  }

  clear() {
    this.#rows.clear()
  }
}

const allTables: WeakMap<object, Table<object>>[] = []

/** Every table in which a business has, or had, records. */
export const tablesOf = (owner: object) => allTables.flatMap(tables => tables.get(owner) ?? [])

/**
 * `const customers = table({ firstName: '' })`, then `customers(tenant).all`. Every business has its own records, and
 * the service itself those of the platform. The blank gives new records their fields.
 */
export function table<T extends object>(blank: T) {
  const tables = new WeakMap<object, Table<T>>()
  allTables.push(tables)
  return (owner: object) => {
    const known = tables.get(owner) ?? new Table(blank)
    tables.set(owner, known)
    return known
  }
}
