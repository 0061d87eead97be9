import { escapeHtml } from '@/utils/text'

/** A link for an e-mail; a text message gets the bare address. */
export function linkHtml(url: string, text = ''): string {
  const address = url.trim()
  return `<a href="${escapeHtml(address)}" target="_blank" rel="noopener noreferrer">${escapeHtml(text.trim() || address)}</a>`
}

/** Inserts a piece into a text, set off by spaces. Returns the text and the caret's new position. */
export function insertAtCaret(text: string, piece: string, caret: number): { value: string; caret: number } {
  const at = Number.isInteger(caret) && caret >= 0 && caret <= text.length ? caret : text.length
  const [before, after] = [text.slice(0, at), text.slice(at)]
  const inserted = `${/\S$/.test(before) ? ' ' : ''}${piece}${/^\S/.test(after) ? ' ' : ''}`
  return { value: before + inserted + after, caret: at + inserted.length }
}
