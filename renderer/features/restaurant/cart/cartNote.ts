/*
 * Treats a cart note as a list separated by commas, in which tags stand beside free text. Nothing
 * else is stored: whether a tag is on is read from the note each time.
 */
import { turkishLowerCase } from '@/utils/text'

export const CART_NOTE_TAGS = [
  'Acılı',
  'Acısız',
  'Sossuz',
  'Bol sos',
  'Az pişmiş',
  'Orta pişmiş',
  'İyi pişmiş',
  'Sade',
  'Orta',
  'Şekerli',
]
export const CART_NOTE_MAX_LENGTH = 500
const SEPARATOR = ', '

const splitCartNote = (note = '') =>
  note
    .split(',')
    .map(part => part.trim())
    .filter(Boolean)

/**
 * Turkish lower case keeps ı and i apart: "ACILI" is the tag "Acılı", but "acili" is free text.
 */
const isTag = (tag: string) => (part: string) => turkishLowerCase(part) === turkishLowerCase(tag)

export const hasCartNoteTag = (note: string | undefined, tag: string) => splitCartNote(note).some(isTag(tag))

/** Undefined when the note would become too long. */
function withTag(note: string | undefined, tag: string) {
  const longer = [...splitCartNote(note), tag].join(SEPARATOR)
  return longer.length <= CART_NOTE_MAX_LENGTH ? longer : undefined
}

export const canAddCartNoteTag = (note: string | undefined, tag: string) => withTag(note, tag) !== undefined

/** Puts the tag into the note, or takes it out however it was written there. */
export function toggleCartNoteTag(note: string | undefined, tag: string): string {
  // If the tag doesn't fit, the note comes back exactly as it was.
  if (!hasCartNoteTag(note, tag)) return withTag(note, tag) ?? note ?? ''
  const others = splitCartNote(note).filter(part => !isTag(tag)(part))
  return others.join(SEPARATOR)
}
