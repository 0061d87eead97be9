const REFERENCES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' }

/** For texts in printed pages. */
export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, character => REFERENCES[character] ?? '')
