/** Caches the loaded value for `ttlMs`. Callers at the same time share one load. A failed load isn't cached. */
export function createTtlCache<Value>(load: () => Promise<Value>, ttlMs: number) {
  let loaded: { value: Promise<Value>; until: number } | undefined
  return {
    get(): Promise<Value> {
      if (loaded && performance.now() < loaded.until) return loaded.value
      const current = { value: load(), until: Number.POSITIVE_INFINITY }
      loaded = current
      current.value.then(
        () => {
          current.until = performance.now() + ttlMs
        },
        () => {
          if (loaded === current) loaded = undefined
        },
      )
      return current.value
    },
    invalidate() {
      loaded = undefined
    },
  }
}
