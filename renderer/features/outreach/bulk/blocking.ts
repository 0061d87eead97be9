/** The server begins the reason with these words when recipients took themselves off the list. */
const OWN_WISH = 'Alıcı talebi'

export function suppressionSource(reason: string | null | undefined) {
  const text = reason?.trim() ?? ''
  return text.startsWith(OWN_WISH)
    ? { isOwnWish: true, label: text }
    : { isOwnWish: false, label: 'Elle eklendi', detail: text || undefined }
}

/** Targets are separated by line breaks, commas or semicolons. */
export const splitTargets = (typed: string) =>
  typed
    .split(/[\n,;]+/)
    .map(target => target.trim())
    .filter(Boolean)
