export { fieldsOf, isRecord, parseJson } from '@bridge/foreignData'

/** "" for anything but a string. */
export const textOf = (value: unknown) => (typeof value === 'string' ? value : '')

/** Whether a gateway or a maintenance page answered in the server's place. */
export const isWebPage = (answer: unknown) => /^\s*</.test(textOf(answer))

/** Trimmed; undefined for a blank string and for anything but a string. */
export const filledText = (value: unknown) => textOf(value).trim() || undefined
