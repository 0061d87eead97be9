import { phoneContains } from '@/utils/phones'
import { NotBuilt } from './refusal'
import type { Stored } from './tables'

export interface ListRules<T extends object> {
  /** Fields that the search text looks in. */
  search?: readonly (keyof T & string)[]
  /** The date of a record: periods filter it, and the newest come first. */
  date?: keyof T & string
  /** Tests for the query names that aren't the name of a field. */
  filters?: Record<string, (row: Stored<T>, value: string) => boolean>
}

const SEARCH_NAMES = ['searchTerm', 'search', 'q', 'term']
const START_NAMES = ['startDate', 'fromDate', 'dateFrom', 'from']
const END_NAMES = ['endDate', 'toDate', 'dateTo', 'to']
const PAGE_NAMES = ['pageNumber', 'page']
const OTHER_NAMES = ['pageSize', 'sortBy', 'sortDir']
const COMMON_NAMES = new Set([...SEARCH_NAMES, ...START_NAMES, ...END_NAMES, ...PAGE_NAMES, ...OTHER_NAMES])

const firstOf = (query: URLSearchParams, names: string[]) => {
  for (const name of names) {
    const value = query.get(name)
    if (value) return value
  }
}

/** "ibrahim" finds "İbrahim", and "isil" finds "Işıl". */
export const searchable = (text: string) =>
  text.toLocaleLowerCase('tr').normalize('NFD').replace(/\p{M}/gu, '').replaceAll('ı', 'i')

/**
 * The record with exactly this name, or else one whose name differs only in capitals, accents or blanks at its ends.
 */
export function findNamed<T extends { name: string }>(rows: readonly T[], name: string): T | undefined {
  const exact = rows.find(row => row.name === name)
  const typed = searchable(name).trim()
  return exact ?? (typed ? rows.find(row => searchable(row.name).trim() === typed) : undefined)
}

/** A filter for lists that hold passive records too, unless the client says `includeInactive=false`. */
export const includeInactive = ({ isActive }: { isActive: boolean }, wanted: string) => isActive || wanted !== 'false'

const DAY_ONLY = /^\d{4}-\d\d-\d\d$/
/** A day without a time counts as its local beginning, plus `days`. */
function timeOf(text: string, days = 0) {
  if (!DAY_ONLY.test(text)) return Date.parse(text)
  const day = new Date(`${text}T00:00`)
  return day.setDate(day.getDate() + days)
}

const fieldOf = (row: object, name: string): unknown => Reflect.get(row, name)

// Created once: a new locale for each comparison would cost more than the comparison itself.
const turkish = new Intl.Collator('tr')

function compareValues(a: unknown, b: unknown) {
  if (typeof a === 'number' && typeof b === 'number') return a - b
  return turkish.compare(String(a ?? ''), String(b ?? ''))
}

/** The rows that a list request asks for, in its order, before paging. */
export function selectRows<T extends object>(rows: Stored<T>[], query: URLSearchParams, rules: ListRules<T> = {}) {
  let selected = rows
  const keep = (test: (row: Stored<T>) => boolean) => {
    selected = selected.filter(test)
  }
  const knownField = (name: string) => {
    if (rows.length > 0 && !rows.some(row => Object.hasOwn(row, name)))
      throw new NotBuilt(`no field or filter "${name}"`)
    return name
  }

  const wanted = searchable(firstOf(query, SEARCH_NAMES) ?? '').trim()
  if (wanted) {
    const { search } = rules
    if (!search) throw new NotBuilt('no search fields')
    keep(row => {
      const texts = search.map(field => String(row[field] ?? ''))
      return searchable(texts.join(' ')).includes(wanted) || texts.some(text => phoneContains(text, wanted))
    })
  }

  const { date } = rules
  if (date) {
    const start = firstOf(query, START_NAMES)
    const end = firstOf(query, END_NAMES)
    const rowTime = (row: Stored<T>) => timeOf(String(row[date]))
    if (start) keep(row => rowTime(row) >= timeOf(start))
    if (end) keep(row => (DAY_ONLY.test(end) ? rowTime(row) < timeOf(end, 1) : rowTime(row) <= timeOf(end)))
    // Records with a day but no time sort as if they were written at the end of that day: above those with a time.
    selected = selected
      .map(row => ({ row, time: timeOf(String(row[date]), 1) }))
      .sort((a, b) => b.time - a.time)
      .map(({ row }) => row)
  }

  for (const key of new Set(query.keys())) {
    const name = key.replace('[]', '')
    const values = query.getAll(key).filter(value => value !== '')
    if (COMMON_NAMES.has(name) || values.length === 0) continue
    const filter = rules.filters?.[name]
    if (filter) keep(row => values.some(value => filter(row, value)))
    else {
      const field = knownField(name)
      keep(row => [fieldOf(row, field)].flat().some(value => values.includes(String(value))))
    }
  }

  const sortBy = query.get('sortBy')
  if (sortBy) {
    const field = knownField(sortBy)
    const direction = query.get('sortDir') === 'desc' ? -1 : 1
    selected = selected.toSorted((a, b) => direction * compareValues(fieldOf(a, field), fieldOf(b, field)))
  }
  return selected
}

/** One page with the paging fields that the client's lists read. Without a page size the list comes whole. */
export function pageOf<Item>(items: Item[], query: URLSearchParams) {
  const totalCount = items.length
  const pageSize = Math.max(1, Number(query.get('pageSize')) || totalCount)
  const totalPages = Math.ceil(totalCount / pageSize)
  const page = Math.max(1, Number(firstOf(query, PAGE_NAMES)) || 1)
  return {
    items: items.slice((page - 1) * pageSize, page * pageSize),
    totalCount,
    page,
    pageNumber: page,
    pageSize,
    totalPages,
    hasPreviousPage: page > 1,
    hasNextPage: page < totalPages,
  }
}
