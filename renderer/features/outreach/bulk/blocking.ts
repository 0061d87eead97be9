/** How the server begins the reason when recipients took themselves off the list. */
const OWN_WISH = 'Alıcı talebi'

export function suppressionSource(reason: string | null | undefined) {
  const text = reason?.trim() ?? ''
  return text.startsWith(OWN_WISH)
    ? { isOwnWish: true, label: text }
    : { isOwnWish: false, label: 'Elle eklendi', detail: text || undefined }
}

/** One to a line, or between commas or semicolons. */
export const splitTargets = (typed: string) =>
  typed
    .split(/[\n,;]+/)
    .map(target => target.trim())
    .filter(Boolean)
