import { fieldsOf } from '@bridge/foreignData'

/** A record from the page: any field may be missing or of another type. */
export type Untrusted<Shape> = { readonly [Field in keyof Shape]?: unknown }

export const untrusted = <Shape>(value: unknown): Untrusted<Shape> => fieldsOf(value)

/** Values of any other type count as missing. */
export const textOf = (value: unknown) => (typeof value === 'string' ? value : undefined)
