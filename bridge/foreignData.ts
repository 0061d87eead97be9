/** Undefined when the text isn't JSON. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** First check of data from another process: true for an object whose fields can be read, false for a list. */
export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Empty when the value isn't a record. */
export const fieldsOf = (value: unknown): Record<string, unknown> => (isRecord(value) ? value : {})
