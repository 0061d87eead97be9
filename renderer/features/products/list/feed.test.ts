import { expect, test } from 'vitest'
import { decodeXml } from './feed'

const NAME = 'Çiğ köfte, ışıl ŞİŞ'
// Codes of the Turkish letters in the old encodings, where they differ from Unicode.
const OLD_CODES: Record<string, number> = { ğ: 0xf0, ı: 0xfd, ş: 0xfe, İ: 0xdd, Ş: 0xde }

test.each([
  ['windows-1254', (text: string) => Uint8Array.from(text, letter => OLD_CODES[letter] ?? letter.charCodeAt(0))],
  ['ISO-8859-9', (text: string) => Uint8Array.from(text, letter => OLD_CODES[letter] ?? letter.charCodeAt(0))],
  ['utf-8', (text: string) => new TextEncoder().encode(text)],
  ['no-such-encoding', (text: string) => new TextEncoder().encode(text)],
])('a feed in %s keeps its letters', (encoding, encode) => {
  const xml = `<?xml version="1.0" encoding="${encoding}"?><ad>${NAME}</ad>`
  expect(decodeXml(encode(xml).buffer)).toContain(NAME)
})
