const REFERENCES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' }

/** For texts that are put into a page that is printed. */
export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, character => REFERENCES[character] ?? '')
