interface TextPiece {
  text: string
  isLink: boolean
}

const ADDRESS = /https?:\/\/[^\s<>"']+/g
/** At the end of an address, these characters belong to the sentence around it. */
const SENTENCE_END = /[.,;:!?)\]]+$/

/** The addresses in a message, and the text between them. */
export function splitMessageLinks(message: string): TextPiece[] {
  const pieces: TextPiece[] = []
  let end = 0
  for (const { 0: run, index } of message.matchAll(ADDRESS)) {
    const address = run.replace(SENTENCE_END, '')
    if (!/^https?:\/\/./.test(address)) continue
    if (index > end) pieces.push({ text: message.slice(end, index), isLink: false })
    pieces.push({ text: address, isLink: true })
    end = index + address.length
  }
  if (end < message.length) pieces.push({ text: message.slice(end), isLink: false })
  return pieces
}
