/** Puts a value among the chosen ones, or takes it out. */
export function toggleIn<Value>(chosen: ReadonlySet<Value>, value: Value): ReadonlySet<Value> {
  const toggled = new Set(chosen)
  if (!toggled.delete(value)) toggled.add(value)
  return toggled
}

/** Puts a value at the end of a set that keeps only its newest ones. */
export function addNewest<Value>(set: Set<Value>, value: Value, most: number) {
  set.delete(value)
  set.add(value)
  for (const oldest of set) {
    if (set.size <= most) return
    set.delete(oldest)
  }
}
