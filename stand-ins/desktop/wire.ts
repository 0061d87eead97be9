/**
 * Values travel between page and host as JSON text, but arguments that are absent must stay so. Both functions also run
 * in the page, so they use nothing from outside themselves.
 */
export function encode(value: unknown): string {
  return JSON.stringify(value, (_, part) => {
    if (typeof part === 'function') throw new Error('An object could not be cloned.')
    return part === undefined ? { $absent: true } : part
  })
}

export function decode(text: string): unknown {
  return JSON.parse(text, (_, part) => (part?.$absent ? undefined : part))
}
