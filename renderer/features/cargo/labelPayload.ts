// Labels come from carriers and marketplaces through the server: their content is checked before it is shown as a
// picture.

const LABEL_IMAGE_MIME_TYPES = ['image/png', 'image/jpeg', 'image/gif', 'image/webp']
export const LABEL_BASE64_MAX_LENGTH = 20 * 1024 * 1024

const DATA_PREFIX = /^data:([a-z\d.+-]+\/[a-z\d.+-]+);base64,/i
/**
 * Matches a sign that Base64 can't have at its place. After hours of work, a pattern that matches a whole label would
 * overflow the stack of the engine, which no longer optimises it.
 */
const NOT_BASE64 = /^(?:=|$)|[^A-Za-z\d+/=]|=(?!=?$)/

/** The data URL of a label's picture. Null if the content is no picture. */
export function toLabelImageDataUrl(content: unknown): string | null {
  if (typeof content !== 'string') return null
  const text = content.trim()
  const [prefix = '', type = 'image/png'] = DATA_PREFIX.exec(text) ?? []
  if (!prefix && /^data:/i.test(text)) return null
  const mimeType = type.toLowerCase()
  if (!LABEL_IMAGE_MIME_TYPES.includes(mimeType)) return null
  const base64 = text.slice(prefix.length).replace(/\s/g, '')
  if (base64.length > LABEL_BASE64_MAX_LENGTH || NOT_BASE64.test(base64)) return null
  return `data:${mimeType};base64,${base64}`
}

function decode(base64: string): string | null {
  try {
    return atob(base64)
  } catch {
    return null
  }
}

/** The PDF in a label's Base64 text, which may be a data URL. Null if the text is no valid Base64. */
export function toLabelPdf(content: string): Blob | null {
  const [first = '', second] = content.split(',')
  const text = decode(second ?? first)
  return text === null
    ? null
    : new Blob([Uint8Array.from(text, letter => letter.charCodeAt(0))], { type: 'application/pdf' })
}

/** The commands of a label for a thermal printer, as readable text. */
export const readableLabel = (base64: string) => decode(base64) ?? base64
