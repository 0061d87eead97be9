/**
 * Thermal printers print single bytes through a code page of their own. This turns ESC/POS text, in which the command
 * bytes stand as characters, into the bytes that suit each printer's character set.
 */

const ESCPOS_CHARACTER_ENCODINGS = ['utf8', 'cp857', 'cp1254', 'ascii'] as const
type EscPosCharacterEncoding = (typeof ESCPOS_CHARACTER_ENCODINGS)[number]
type CodePageEncoding = 'cp857' | 'cp1254'

/** The page's number in the command ESC t. Some makers number their pages differently: a printer may have its own. */
export const ESCPOS_DEFAULT_CODE_PAGES = { cp857: 13, cp1254: 48 } satisfies Record<CodePageEncoding, number>

export const ESCPOS_CHARACTER_ENCODING_OPTIONS = [
  { value: 'cp857', label: 'Türkçe (PC857) — önerilen', short: 'PC857' },
  { value: 'cp1254', label: 'Türkçe (Windows-1254)', short: 'Windows-1254' },
  { value: 'ascii', label: 'Türkçe harfleri sadeleştir (ASCII)', short: 'ASCII' },
  { value: 'utf8', label: 'UTF-8 (eski davranış)', short: 'UTF-8' },
] as const satisfies { value: EscPosCharacterEncoding; label: string; short: string }[]

/** A printer's record, from the server or over the bridge: neither field is trusted. */
export interface EscPosSettings {
  characterEncoding?: unknown
  escPosCodePage?: unknown
}

interface ResolvedEscPosEncoding {
  encoding: EscPosCharacterEncoding
  codePage: number | null
}

type Utf8Encoder = (text: string) => Uint8Array

/** The characters of the bytes 0x80 to 0xFF; a blank where the page has none. */
export const CP857_HIGH =
  'ÇüéâäàåçêëèïîıÄÅÉæÆôöòûùİÖÜø£ØŞşáíóúñÑĞğ¿®¬½¼¡«»░▒▓│┤ÁÂÀ©╣║╗╝¢¥┐└┴┬├─┼ãÃ╚╔╩╦╠═╬¤ºªÊËÈ ÍÎÏ┘┌█▄¦Ì▀ÓßÔÒõÕµ ×ÚÛÙìÿ¯´\u00AD± ¾¶§÷¸°¨·¹³²■\u00A0'
export const CP1254_HIGH =
  '€ ‚ƒ„…†‡ˆ‰Š‹Œ    ‘’“”•–—˜™š›œ  Ÿ\u00A0¡¢£¤¥¦§¨©ª«¬\u00AD®¯°±²³´µ¶·¸¹º»¼½¾¿ÀÁÂÃÄÅÆÇÈÉÊËÌÍÎÏĞÑÒÓÔÕÖ×ØÙÚÛÜİŞßàáâãäåæçèéêëìíîïğñòóôõö÷øùúûüışÿ'

type ByteTable = ReadonlyMap<string, number>

const reverseTable = (high: string): ByteTable =>
  new Map(Array.from(high, (character, index) => [character, 0x80 + index]))

const REVERSE_TABLES = { cp857: reverseTable(CP857_HIGH), cp1254: reverseTable(CP1254_HIGH) }

const ASCII_TRANSLIT = new Map(
  Object.entries({
    ' ': '\u00A0\u2002\u2003\u2007\u2009\u202F',
    '!': '¡',
    '"': '“”„‟″',
    "'": '‘’‚‛′',
    '(c)': '©',
    '(R)': '®',
    '*': '•',
    '+/-': '±',
    '-': '‐‑‒–—―−',
    '.': '·',
    '...': '…',
    '/': '÷⁄',
    '1': '¹',
    '1/2': '½',
    '1/4': '¼',
    '2': '²',
    '3': '³',
    '3/4': '¾',
    '<': '‹',
    '<<': '«',
    '>': '›',
    '>>': '»',
    '?': '¿',
    A: 'ÀÁÂÃÄÅ',
    AE: 'Æ',
    C: 'Ç',
    D: 'Ð',
    E: 'ÈÉÊË',
    EUR: '€',
    G: 'Ğ',
    GBP: '£',
    I: 'ÌÍÎÏİ',
    JPY: '¥',
    N: 'Ñ',
    No: '№',
    O: 'ÒÓÔÕÖØ',
    OE: 'Œ',
    S: 'ŞŠ',
    TH: 'Þ',
    TL: '₺',
    TM: '™',
    U: 'ÙÚÛÜ',
    Y: 'ÝŸ',
    Z: 'Ž',
    a: 'àáâãäå',
    ae: 'æ',
    c: '¢ç',
    d: 'ð',
    e: 'èéêë',
    f: 'ƒ',
    g: 'ğ',
    i: 'ìíîïı',
    n: 'ñ',
    o: '°òóôõöø',
    oe: 'œ',
    s: 'şš',
    ss: 'ß',
    th: 'þ',
    u: 'µùúûü',
    x: '×',
    y: 'ýÿ',
    z: 'ž',
  }).flatMap(([ascii, characters]) => Array.from(characters, character => [character, ascii] as const)),
)

const CHARSET_TEST_SAMPLE = 'ÇĞİÖŞÜ çğıöşü'

/** Trims ASCII blanks and lowers ASCII letters only: the server and the print agent must read every value alike. */
export function normalizeEscPosCharacterEncoding(value: unknown): EscPosCharacterEncoding {
  const name = typeof value === 'string' ? /^[\t-\r ]*([a-z\d]+)[\t-\r ]*$/i.exec(value)?.[1]?.toLowerCase() : undefined
  return ESCPOS_CHARACTER_ENCODINGS.find(encoding => encoding === name) ?? 'utf8'
}

/** null means the character set's default page. */
const normalizeEscPosCodePage = (value: unknown): number | null =>
  typeof value === 'number' && Number.isInteger(value) && value >= 0 && value <= 255 ? value : null

const usesCodePage = (encoding: EscPosCharacterEncoding): encoding is CodePageEncoding =>
  encoding in ESCPOS_DEFAULT_CODE_PAGES

export const escPosEncodingUsesCodePage = (encoding: unknown): boolean =>
  usesCodePage(normalizeEscPosCharacterEncoding(encoding))

function resolveEscPosEncoding(settings?: EscPosSettings): ResolvedEscPosEncoding {
  const encoding = normalizeEscPosCharacterEncoding(settings?.characterEncoding)
  if (!usesCodePage(encoding)) return { encoding, codePage: null }
  return {
    encoding,
    codePage: normalizeEscPosCodePage(settings?.escPosCodePage) ?? ESCPOS_DEFAULT_CODE_PAGES[encoding],
  }
}

/** The encoding fields of a print request. Empty for UTF-8, so that requests for older printers stay as they were. */
export function escPosEncodingFields(settings?: EscPosSettings): {
  characterEncoding?: EscPosCharacterEncoding
  escPosCodePage?: number
} {
  const characterEncoding = normalizeEscPosCharacterEncoding(settings?.characterEncoding)
  if (characterEncoding === 'utf8') return {}
  const escPosCodePage = normalizeEscPosCodePage(settings?.escPosCodePage)
  if (!usesCodePage(characterEncoding) || escPosCodePage === null) return { characterEncoding }
  return { characterEncoding, escPosCodePage }
}

export function describeEscPosEncoding(settings?: EscPosSettings): string {
  const { encoding, codePage } = resolveEscPosEncoding(settings)
  return { cp857: `PC857 t=${codePage}`, cp1254: `WIN1254 t=${codePage}`, ascii: 'ASCII', utf8: 'UTF-8 (eski)' }[
    encoding
  ]
}

const RESET = '\x1B@'
/** Many printers start in Chinese mode, where no code page applies, and return to it at each reset. FS . ends it. */
const selectCodePage = (page: number) => [0x1c, 0x2e, 0x1b, 0x74, page]

function mapInto(text: string, table: ByteTable | undefined, out: number[]) {
  // By code points, so that an emoji becomes one question mark.
  for (const character of text) {
    const code = character.charCodeAt(0)
    const byte = code < 0x80 ? code : table?.get(character)
    if (byte !== undefined) out.push(byte)
    else for (const letter of ASCII_TRANSLIT.get(character) ?? '?') out.push(letter.charCodeAt(0))
  }
}

export function encodeEscPosText(text: string, settings: EscPosSettings | undefined, utf8: Utf8Encoder): Uint8Array {
  const { encoding, codePage } = resolveEscPosEncoding(settings)
  if (encoding === 'utf8') return utf8(text)
  const table = usesCodePage(encoding) ? REVERSE_TABLES[encoding] : undefined
  const out: number[] = []
  // A reset returns the printer to its own page, so the code page is selected again after each reset.
  const segments = text.split(RESET)
  if (text.startsWith(RESET)) segments.shift()
  for (const segment of segments) {
    mapInto(RESET, undefined, out)
    if (codePage !== null) out.push(...selectCodePage(codePage))
    mapInto(segment, table, out)
  }
  return Uint8Array.from(out)
}

/** Characters in one line. Assumes 80 mm paper unless a width is given. */
const charsForWidth = (paperWidth: unknown) => ((Number(paperWidth) || 80) === 80 ? 48 : 32)

/** PC857 on printers of other makers: ZiJiang and Netum, Rongta, Bixolon, Citizen. */
const OTHER_CP857_PAGES = [61, 29, 37, 8]

/** Prints a sample in each character set. The one that shows Turkish letters correctly names the right setting. */
export function buildCharsetTestTicket(
  paperWidth: unknown,
  settings: EscPosSettings | undefined,
  utf8: Utf8Encoder,
): Uint8Array {
  const width = charsForWidth(paperWidth)
  const out: number[] = []
  const write = (text: string, table?: ByteTable) => mapInto(text, table, out)
  let line = 0
  const startSample = (variant: string) => write(`${++line}) ${variant}: `)
  const writePageSample = (characterEncoding: CodePageEncoding, escPosCodePage: number) => {
    // Otherwise a printer that lacks this page would use the one of the last sample.
    write(RESET)
    out.push(...selectCodePage(escPosCodePage))
    startSample(describeEscPosEncoding({ characterEncoding, escPosCodePage }))
    write(`${CHARSET_TEST_SAMPLE}\n`, REVERSE_TABLES[characterEncoding])
  }

  write(`${RESET}\x1Ba\x01\x1BE\x01TURKCE KARAKTER TESTI\n\x1BE\x00`)
  write(`${'='.repeat(width)}\n\x1Ba\x00`)
  write('Hangi satir dogru okunuyorsa\nYazici Ayarlari > Karakter Seti\nalaninda o secenegi secin.\n')
  write(`Mevcut ayar: ${describeEscPosEncoding(settings)}\n${'-'.repeat(width)}\n`)

  writePageSample('cp857', ESCPOS_DEFAULT_CODE_PAGES.cp857)
  writePageSample('cp1254', ESCPOS_DEFAULT_CODE_PAGES.cp1254)
  startSample('ASCII')
  write(`${CHARSET_TEST_SAMPLE}\n`)
  write(RESET)
  startSample('UTF-8')
  out.push(...utf8(CHARSET_TEST_SAMPLE))
  write('\n')
  for (const page of OTHER_CP857_PAGES) writePageSample('cp857', page)
  const ownPage = normalizeEscPosCodePage(settings?.escPosCodePage)
  for (const encoding of ['cp857', 'cp1254'] as const) {
    if (ownPage !== null && ownPage !== ESCPOS_DEFAULT_CODE_PAGES[encoding]) writePageSample(encoding, ownPage)
  }

  write(`${RESET}${'-'.repeat(width)}\nt = kod sayfasi no (ESC t)\n\n\n\n\n\x1DV\x01`)
  return Uint8Array.from(out)
}
