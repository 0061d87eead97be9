/** A number field holds a text, and an emptied one is no 0. */
export const numberText = (value: number | null | undefined) => value?.toString() ?? ''
export const numberOrNull = (text: string) => (text === '' ? null : Number(text))
