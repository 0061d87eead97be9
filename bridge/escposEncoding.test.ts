/*
 * Compares the bytes made for a printer with expected hex. The character tables are checked
 * against the system's iconv, the other cases against bytes written out by hand: fallbacks,
 * resets, unusable settings and the printed test ticket. Most cases go through `encoded`, which
 * passes in the UTF-8 encoder that the module expects from its caller.
 */
import { spawnSync } from 'node:child_process'
import { expect, test } from 'vitest'
import {
  buildCharsetTestTicket,
  describeEscPosEncoding,
  type EscPosSettings,
  encodeEscPosText,
  escPosEncodingFields,
} from './escposEncoding'

const utf8 = (text: string) => new TextEncoder().encode(text)
const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex')
const encoded = (text: string, settings: EscPosSettings) => hex(encodeEscPosText(text, settings, utf8))

/** The platform's own characters for the bytes 0x80 to 0xFF of a code page. Empty where the page has none. */
function platformTable(codePage: string) {
  // A line feed follows each byte, so line n of the output belongs to byte 0x80 + n even where
  // iconv drops a byte without a character.
  const bytes = Array.from({ length: 128 }, (_, index) => [0x80 + index, 0x0a]).flat()
  const lines = spawnSync('iconv', ['-c', '-f', codePage, '-t', 'UTF-8'], { input: Buffer.from(bytes) })
  return lines.stdout?.toString().split('\n').slice(0, 128) ?? []
}

// `error` is set when iconv can't be started, so a system without it skips the comparison instead
// of failing.
test.skipIf(spawnSync('iconv', ['--version']).error).each(['cp857', 'cp1254'])(
  'every character of %s gets the byte that the platform gives it',
  characterEncoding => {
    const characters = platformTable(characterEncoding)
    // ESC @ resets, FS . leaves Chinese mode, and ESC t selects page 0d (13) or 30 (48).
    const selection = { cp857: '1b401c2e1b740d', cp1254: '1b401c2e1b7430' }[characterEncoding]
    // Without this, an empty table from a failed conversion would pass, as the loop would compare
    // nothing.
    expect(characters.filter(Boolean).length).toBeGreaterThan(120)
    characters.forEach((character, index) => {
      if (!character) return
      expect(encoded(character, { characterEncoding }), character).toBe(selection + (0x80 + index).toString(16))
    })
  },
)

// The columns hold only the bytes after the reset and page selection, which even an empty text
// gets. The euro sign is byte 80 in cp1254 but becomes "EUR" (455552) elsewhere. Each unpaired
// surrogate counts as one character and gives its own question mark.
test.each<[text: string, cp857: string, cp1254: string, ascii: string]>([
  ['', '', '', ''],
  ['Ş', '9e', 'de', '53'],
  ['₺', '544c', '544c', '544c'],
  ['€', '455552', '80', '455552'],
  ['\u00A0', 'ff', 'a0', '20'],
  ['🍕', '3f', '3f', '3f'],
  ['\uDC00\uD800a', '3f3f61', '3f3f61', '3f3f61'],
  ['\u0081', '3f', '3f', '3f'],
])('%j falls back to plain letters where the character set lacks it', (text, cp857, cp1254, ascii) => {
  expect(encoded(text, { characterEncoding: 'cp857' })).toBe(`1b401c2e1b740d${cp857}`)
  expect(encoded(text, { characterEncoding: 'cp1254' })).toBe(`1b401c2e1b7430${cp1254}`)
  expect(encoded(text, { characterEncoding: 'ascii' })).toBe(`1b40${ascii}`)
})

test('the page is selected after every reset, and the first reset is not doubled', () => {
  // Splitting at the resets gives '', 'a' and 'ş'. The empty first part is dropped, as each
  // remaining part writes its own reset; c8 is page 200.
  expect(encoded('\x1B@a\x1B@ş', { characterEncoding: 'cp857', escPosCodePage: 200 })).toBe(
    '1b401c2e1b74c8' + '61' + '1b401c2e1b74c8' + '9f',
  )
})

// An unknown character set means UTF-8 and sends no fields. An unusable page, such as '17' as text
// or 300, gives way to the default in the description and is left out of the fields, while page 0
// is valid and kept.
test.each<[EscPosSettings | undefined, description: string, fields: object]>([
  [undefined, 'UTF-8 (eski)', {}],
  [{ characterEncoding: 'cp-857', escPosCodePage: 13 }, 'UTF-8 (eski)', {}],
  [{ characterEncoding: 857 }, 'UTF-8 (eski)', {}],
  [{ characterEncoding: ' CP857\t' }, 'PC857 t=13', { characterEncoding: 'cp857' }],
  [{ characterEncoding: 'cp857\u00A0' }, 'UTF-8 (eski)', {}],
  [{ characterEncoding: 'ascİİ' }, 'UTF-8 (eski)', {}],
  [{ characterEncoding: 'cp857', escPosCodePage: 0 }, 'PC857 t=0', { characterEncoding: 'cp857', escPosCodePage: 0 }],
  [{ characterEncoding: 'cp857', escPosCodePage: '17' }, 'PC857 t=13', { characterEncoding: 'cp857' }],
  [{ characterEncoding: 'cp1254', escPosCodePage: 300 }, 'WIN1254 t=48', { characterEncoding: 'cp1254' }],
  [{ characterEncoding: 'ascii', escPosCodePage: 5 }, 'ASCII', { characterEncoding: 'ascii' }],
])('%j is read as %s', (settings, description, fields) => {
  expect(describeEscPosEncoding(settings)).toBe(description)
  expect(escPosEncodingFields(settings)).toEqual(fields)
})

test('a printer without a setting gets the bytes that it always got', () => {
  expect(encoded('\x1B@Fiş', {})).toBe(hex(utf8('\x1B@Fiş')))
})

test('the character test shows each setting as the printer would print it', () => {
  const ticket = (paperWidth: unknown, settings: EscPosSettings) =>
    Buffer.from(buildCharsetTestTicket(paperWidth, settings, utf8))
  // The 48 bytes between the two lengths are three ruled lines, each 16 characters shorter on 58
  // mm paper.
  expect(ticket(80, { characterEncoding: 'cp857' })).toHaveLength(610)
  expect(ticket(58, { characterEncoding: 'cp857' })).toHaveLength(562)

  // Latin-1 turns each byte into one character and back, so splitting into lines loses no byte.
  const lines = ticket(undefined, { characterEncoding: 'cp857', escPosCodePage: 17 }).toString('latin1').split('\n')
  expect(lines[1]).toBe(`\x1BE\x00${'='.repeat(48)}`)
  // Page 17 is neither default, so it adds samples 9 and 10. In `t02)` the 0 is the page byte 48,
  // and 2 is the sample's number.
  expect(lines.filter(line => /\d\) /.test(line)).map(line => Buffer.from(line, 'latin1').toString('hex'))).toEqual(
    [
      ['\x1B@\x1C.\x1Bt\x0D1) PC857 t=13: ', '80a698999e9a2087a78d949f81'],
      ['\x1B@\x1C.\x1Bt02) WIN1254 t=48: ', 'c7d0ddd6dedc20e7f0fdf6fefc'],
      ['3) ASCII: ', hex(utf8('CGIOSU cgiosu'))],
      ['\x1B@4) UTF-8: ', hex(utf8('ÇĞİÖŞÜ çğıöşü'))],
      ['\x1B@\x1C.\x1Bt\x3D5) PC857 t=61: ', '80a698999e9a2087a78d949f81'],
      ['\x1B@\x1C.\x1Bt\x1D6) PC857 t=29: ', '80a698999e9a2087a78d949f81'],
      ['\x1B@\x1C.\x1Bt\x257) PC857 t=37: ', '80a698999e9a2087a78d949f81'],
      ['\x1B@\x1C.\x1Bt\x088) PC857 t=8: ', '80a698999e9a2087a78d949f81'],
      ['\x1B@\x1C.\x1Bt\x119) PC857 t=17: ', '80a698999e9a2087a78d949f81'],
      ['\x1B@\x1C.\x1Bt\x1110) WIN1254 t=17: ', 'c7d0ddd6dedc20e7f0fdf6fefc'],
    ].map(([label = '', sample]) => hex(utf8(label)) + sample),
  )
})
