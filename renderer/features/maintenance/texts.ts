type Text = string | null | undefined | false

/** "Selim Ak (0532 000 11 22)" */
export const withPhone = (name: string, phone: Text) => (phone ? `${name} (${phone})` : name)

/** An optional text of a form, as the server takes it: an empty one is left out. */
export const textOrNone = (text: string) => text.trim() || undefined
