/** Puts records that the list lacks in front of it, such as one that was created a moment ago. */
export function prependMissingById<T extends { id: string }>(list: readonly T[], added: readonly T[]): readonly T[] {
  const missing = added.filter(({ id }) => !list.some(record => record.id === id))
  return missing.length > 0 ? [...missing, ...list] : list
}

/**
 * Adds the chosen option if the list lacks it, because its record has become passive or wasn't loaded. Without it, the
 * field would look empty.
 */
export const withSelectedOption = <T extends { value: string; label: string }>(
  options: readonly T[],
  value: string,
  label: string | null | undefined = value,
) =>
  !value || options.some(option => option.value === value)
    ? options
    : [{ value, label: label || 'Seçili kayıt' }, ...options]

/** Several values as one query parameter. Undefined without values: the parameter is then left out. */
export const joinListParam = (values: readonly (string | number)[]) => values.join(',') || undefined

/** One record for each id; a newer one takes the place of an older. */
export const mergeById = <T extends { id: string }>(held: readonly T[], newer: readonly T[]): T[] => [
  ...new Map([...held, ...newer].map(record => [record.id, record])).values(),
]

/** Puts a value into a list of chosen ones, at its end, or takes it out. */
export const toggleChoice = <Value>(chosen: readonly Value[], value: Value): Value[] =>
  chosen.includes(value) ? chosen.filter(other => other !== value) : [...chosen, value]

/** Keys stand in the order of their first row. Rows without a key are left out. */
export function groupBy<Row>(rows: readonly Row[], keyOf: (row: Row) => string | null | undefined): Map<string, Row[]> {
  const groups = new Map<string, Row[]>()
  for (const row of rows) {
    const key = keyOf(row)
    const group = key && groups.get(key)
    if (group) group.push(row)
    else if (key) groups.set(key, [row])
  }
  return groups
}

/** A copy of the list in which the entry at `from` has moved to `to`. */
export const moveEntry = <Entry>(list: readonly Entry[], from: number, to: number): Entry[] => {
  const moved = [...list]
  moved.splice(to, 0, ...moved.splice(from, 1))
  return moved
}
