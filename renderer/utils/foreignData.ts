export { fieldsOf, isRecord, parseJson } from '@bridge/foreignData'

/** Empty for whatever is no text. */
export const textOf = (value: unknown) => (typeof value === 'string' ? value : '')

/** Whether a gateway or a maintenance page answered in the server's place. */
export const isWebPage = (answer: unknown) => /^\s*</.test(textOf(answer))

/** Trimmed; undefined for whatever is no text or has nothing in it. */
export const filledText = (value: unknown) => textOf(value).trim() || undefined
