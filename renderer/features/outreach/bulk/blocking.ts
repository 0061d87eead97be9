/** The server's reason begins with these words if the recipient has unsubscribed. */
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
