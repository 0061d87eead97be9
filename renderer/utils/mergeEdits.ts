import { replaceEqualDeep } from '@tanstack/react-query'
import { isRecord } from './foreignData'

/**
 * For each list, the field that identifies its rows, such as `{ lines: 'productId' }`. It must come from the record: a
 * key that the form generates differs after each read.
 */
export type RowNames = Readonly<Record<string, string>>

/** Compares by content: a letter that was typed and deleted again is no change. */
export const isSame = (value: unknown, other: unknown) => replaceEqualDeep(value, other) === value

/** Excludes files and dates, which are merged as single values. */
const isPlain = (value: unknown): value is Record<string, unknown> =>
  isRecord(value) && Object.getPrototypeOf(value) === Object.prototype

const isChoice = (value: unknown): value is unknown[] =>
  Array.isArray(value) && new Set(value).size === value.length && value.every(entry => typeof entry !== 'object')

type Row = Readonly<Record<string, unknown>>
const isRows = (value: unknown): value is Row[] => Array.isArray(value) && value.every(isPlain)

/** Adds to `list` the entries that only `to` has, and removes those that only `from` has. */
const applyListChange = (list: readonly unknown[], from: readonly unknown[], to: readonly unknown[]) => [
  ...list.filter(entry => to.includes(entry) || !from.includes(entry)),
  ...to.filter(entry => !from.includes(entry) && !list.includes(entry)),
]

function mergeChoice(shown: readonly unknown[], typed: readonly unknown[], now: readonly unknown[]) {
  const isOrderTyped = !isSame(applyListChange(shown, shown, typed), typed)
  return isOrderTyped ? applyListChange(typed, shown, now) : applyListChange(now, shown, typed)
}

/**
 * Numbers the rows of each name: two rows of the same product stay two rows. Blanks around a typed name don't count,
 * because it is stored without them.
 */
function byName(rows: readonly Row[], nameField: string) {
  const named = new Map<unknown, Row>()
  for (const row of rows) {
    const name = `${row[nameField]}`.trim()
    let count = 1
    while (named.has(`${name} ${count}`)) count++
    named.set(`${name} ${count}`, row)
  }
  return named
}

const contentOf = ({ key, ...content }: Row = {}) => content

function mergeRows(shown: Map<unknown, Row>, typed: Map<unknown, Row>, now: Map<unknown, Row>, rowNames: RowNames) {
  const today = new Map(now)
  // A row that a colleague has removed stays if this user has edited it.
  for (const [name, row] of typed)
    if (shown.has(name) && !now.has(name) && !isSame(contentOf(row), contentOf(shown.get(name)))) today.set(name, row)
  return mergeChoice([...shown.keys()], [...typed.keys()], [...today.keys()]).map(name => {
    const row = typed.get(name)
    if (!today.has(name)) return row
    const merged = mergeEdits(shown.get(name), row, today.get(name), rowNames)
    // With another key React would replace the row on the screen, and the caret in it would be lost.
    return row && 'key' in row ? { ...merged, key: row.key } : merged
  })
}

/**
 * Applies the edits between `shown` and `typed` to the record as it is `now`. The typed value wins where both sides
 * changed the same field.
 */
export function mergeEdits<Value>(shown: Value, typed: Value, now: Value, rowNames?: RowNames, listName?: string): Value
export function mergeEdits(
  shown: unknown,
  typed: unknown,
  now: unknown,
  rowNames: RowNames = {},
  listName = '',
): unknown {
  if (isPlain(shown) && isPlain(typed) && isPlain(now)) {
    const merged = { ...now }
    for (const name in { ...now, ...typed })
      merged[name] = mergeEdits(shown[name], typed[name], now[name], rowNames, name)
    return merged
  }
  const nameField = rowNames[listName]
  if (nameField && isRows(shown) && isRows(typed) && isRows(now))
    return mergeRows(byName(shown, nameField), byName(typed, nameField), byName(now, nameField), rowNames)
  if (isSame(shown, typed)) return now
  return isChoice(shown) && isChoice(typed) && isChoice(now) ? mergeChoice(shown, typed, now) : typed
}

/** Whether a row of a form's lists got another unit by merging, although its quantity stayed. */
export function hasOtherRowUnit(typed: unknown, merged: unknown): boolean {
  if (isPlain(typed) && isPlain(merged))
    return Object.keys(typed).some(name => hasOtherRowUnit(typed[name], merged[name]))
  if (!isRows(typed) || !isRows(merged)) return false
  const byKey = new Map(merged.map(row => [row.key, row]))
  return typed.some(({ key, quantity, unit }) => {
    const row = key === undefined ? undefined : byKey.get(key)
    return row !== undefined && row.quantity === quantity && row.unit !== unit
  })
}
