/*
 * Encodes one Turkish text as UTF-8 or windows-1254 and checks that `decodeXml` restores it,
 * whether the declared encoding is right, missing or unknown.
 */
import { expect, test } from 'vitest'
import { decodeXml } from './feed'

const NAME = 'Çiğ köfte, ışıl ŞİŞ'
// Codes of the Turkish letters in the old encodings, where they differ from Unicode.
const OLD_CODES: Record<string, number> = { ğ: 0xf0, ı: 0xfd, ş: 0xfe, İ: 0xdd, Ş: 0xde }

const utf8 = (text: string) => new TextEncoder().encode(text)
/**
 * Letters outside the table keep their Unicode number, which fits one byte: "ç" is 0xe7 in both.
 */
const windows1254 = (text: string) => Uint8Array.from(text, letter => OLD_CODES[letter] ?? letter.charCodeAt(0))

test.each([
  [' encoding="windows-1254"', windows1254],
  [' encoding="ISO-8859-9"', windows1254],
  ['', windows1254],
  [' encoding="utf-8"', utf8],
  [' encoding="no-such-encoding"', utf8],
])('a feed with the head%s keeps its letters', (encoding, encode) => {
  const xml = `<?xml version="1.0"${encoding}?><ad>${NAME}</ad>`
  expect(decodeXml(encode(xml).buffer)).toContain(NAME)
})
