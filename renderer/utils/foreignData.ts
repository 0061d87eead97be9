export { isRecord, parseJson } from '@bridge/foreignData'

/** Empty for what is no text. */
export const textOf = (value: unknown) => (typeof value === 'string' ? value : '')
