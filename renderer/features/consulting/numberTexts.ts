/** Number fields hold text. An empty field is sent as null, not as 0. */
export const numberText = (value: number | null | undefined) => value?.toString() ?? ''
export const numberOrNull = (text: string) => (text === '' ? null : Number(text))
