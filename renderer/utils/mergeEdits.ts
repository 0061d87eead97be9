import { replaceEqualDeep } from '@tanstack/react-query'
import { isRecord } from './foreignData'

/** The field that tells the rows of a list apart, such as `{ lines: 'productId' }`. Never a key that a form makes up. */
export type RowNames = Readonly<Record<string, string>>

/** Whoever types a letter and deletes it has changed nothing. */
export const isSame = (value: unknown, other: unknown) => replaceEqualDeep(value, other) === value

/** No file and no date: those are one value each. */
const isPlain = (value: unknown): value is Record<string, unknown> =>
  isRecord(value) && Object.getPrototypeOf(value) === Object.prototype

const isChoice = (value: unknown): value is unknown[] =>
  Array.isArray(value) && new Set(value).size === value.length && value.every(entry => typeof entry !== 'object')

type Row = Readonly<Record<string, unknown>>
const isRows = (value: unknown): value is Row[] => Array.isArray(value) && value.every(isPlain)

/** What was added and taken out between two lists, done to a third. */
const changeAlike = (list: readonly unknown[], from: readonly unknown[], to: readonly unknown[]) => [
  ...list.filter(entry => to.includes(entry) || !from.includes(entry)),
  ...to.filter(entry => !from.includes(entry) && !list.includes(entry)),
]

function mergeChoice(shown: readonly unknown[], typed: readonly unknown[], now: readonly unknown[]) {
  const isOrderTyped = !isSame(changeAlike(shown, shown, typed), typed)
  return isOrderTyped ? changeAlike(typed, shown, now) : changeAlike(now, shown, typed)
}

/** The second row of one product is another than its first. */
function byName(rows: readonly Row[], nameField: string) {
  const named = new Map<unknown, Row>()
  for (const row of rows) {
    let count = 1
    while (named.has(`${row[nameField]} ${count}`)) count++
    named.set(`${row[nameField]} ${count}`, row)
  }
  return named
}

const contentOf = ({ key, ...content }: Row = {}) => content

function mergeRows(shown: Map<unknown, Row>, typed: Map<unknown, Row>, now: Map<unknown, Row>, rowNames: RowNames) {
  const today = new Map(now)
  // What a colleague has taken out stays if it was changed here.
  for (const [name, row] of typed)
    if (shown.has(name) && !now.has(name) && !isSame(contentOf(row), contentOf(shown.get(name)))) today.set(name, row)
  return mergeChoice([...shown.keys()], [...typed.keys()], [...today.keys()]).map(name => {
    const row = typed.get(name)
    if (!today.has(name)) return row
    const merged = mergeEdits(shown.get(name), row, today.get(name), rowNames)
    // The row on the screen is still the same one, and the caret may stand in it.
    return row && 'key' in row ? { ...merged, key: row.key } : merged
  })
}

/**
 * What was changed between `shown` and `typed`, done to the record as it is `now`. Where both sides changed one field, the
 * typed value wins.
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
