/** The server's reason begins with these words if the recipient has unsubscribed. */
const RECIPIENT_OPT_OUT_REASON_PREFIX = 'Alıcı talebi'

export function suppressionSource(reason: string | null | undefined) {
  const text = reason?.trim() ?? ''
  return text.startsWith(RECIPIENT_OPT_OUT_REASON_PREFIX)
    ? { isOwnWish: true, label: text }
    : { isOwnWish: false, label: 'Elle eklendi', detail: text || undefined }
}

/** Targets are separated by line breaks, commas or semicolons. */
export const splitTargets = (typed: string) =>
  typed
    .split(/[\n,;]+/)
    .map(target => target.trim())
    .filter(Boolean)
