/** Remembers what a loader gave for a while. Callers that ask while it loads share the one load; a failed one is forgotten. */
export function createTtlCache<Value>(load: () => Promise<Value>, ttlMs: number) {
  let loaded: { value: Promise<Value>; until: number } | undefined
  return {
    get(): Promise<Value> {
      if (loaded && Date.now() < loaded.until) return loaded.value
      const current = { value: load(), until: Number.POSITIVE_INFINITY }
      loaded = current
      current.value.then(
        () => {
          current.until = Date.now() + ttlMs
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
