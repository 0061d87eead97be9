/*
 * Builds PDF, zip, Excel and PNG files byte by byte, taking only checksums and compression from
 * Node. `tableFile` turns rows into either a PDF, through `pdfBytes`, or a workbook, which is a
 * set of XML texts packed by `archive`. `pngPicture` stands apart and puts its chunks together
 * with `pngChunk`. These formats store lengths, positions or checksums of their own content, so a
 * change to the content must come before those are computed.
 */
import { crc32, deflateSync } from 'node:zlib'
import { formatMoney } from '@/utils/money'
import { escapeHtml } from '@/utils/text'

/** Small but valid files, as the real server makes them: rows of text in a PDF document or an Excel workbook. */

const answer = (bytes: Uint8Array<ArrayBuffer>, type: string) =>
  new Response(bytes, { headers: { 'Content-Type': type } })

/** The letters that a PDF's built-in fonts lack, under codes that the text doesn't need otherwise. */
const TURKISH_GLYPHS = { ğ: 'gbreve', Ğ: 'Gbreve', ş: 'scedilla', Ş: 'Scedilla', ı: 'dotlessi', İ: 'Idotaccent' }
/**
 * The font's `/Differences` puts the six glyphs at codes 128 to 133 in the order of
 * `TURKISH_GLYPHS`, and `pdfText` counts on the same order: `ş`, at index 2, becomes 130.
 */
const FIRST_CODE = 128
/**
 * At 12 points a line down from 800, the sixtieth line stands at 80, still on the page.
 */
const LINES_PER_PAGE = 60

const pdfText = (text: string) =>
  Array.from(text, letter => {
    const special = Object.keys(TURKISH_GLYPHS).indexOf(letter)
    const code = special < 0 ? letter.charCodeAt(0) : FIRST_CODE + special
    // Backslash and parentheses would end or alter a PDF string, so they get a backslash. Codes
    // from 256 up don't fit in one byte and become `?`.
    return code < 256 ? String.fromCharCode(code).replace(/[\\()]/, '\\$&') : '?'
  }).join('')

/** Sets the name under which the client saves the file. It may contain any letters. */
export function withFileName(file: Response, fileName: string): Response {
  file.headers.set('Content-Disposition', `attachment; filename*=UTF-8''${encodeURIComponent(fileName)}`)
  return file
}

export const pdfDocument = (lines: readonly string[]) => answer(pdfBytes(lines), 'application/pdf')

export function pdfBytes(lines: readonly string[]) {
  const objects: string[] = []
  const add = (content: string) => objects.push(content)
  const pageCount = Math.ceil(lines.length / LINES_PER_PAGE)
  // Objects are numbered by the order of `add`: catalog 1, page list 2, font 3, then each page
  // followed by its content. 61 lines give pages 4 and 6, with their text in 5 and 7.
  const pageNumbers = Array.from({ length: pageCount }, (_, index) => 4 + index * 2)
  add('<< /Type /Catalog /Pages 2 0 R >>')
  add(`<< /Type /Pages /Count ${pageCount} /Kids [${pageNumbers.map(number => `${number} 0 R`).join(' ')}] >>`)
  const differences = `[${FIRST_CODE} ${Object.values(TURKISH_GLYPHS)
    .map(name => `/${name}`)
    .join(' ')}]`
  add(
    `<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding << /BaseEncoding /WinAnsiEncoding /Differences ${differences} >> >>`,
  )
  for (const [index, number] of pageNumbers.entries()) {
    const shown = lines.slice(index * LINES_PER_PAGE, (index + 1) * LINES_PER_PAGE).map(line => `(${pdfText(line)}) '`)
    const text = `BT /F1 9 Tf 12 TL 40 800 Td ${shown.join('\n')} ET`
    add(
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F1 3 0 R >> >> /Contents ${number + 1} 0 R >>`,
    )
    add(`<< /Length ${text.length} >>\nstream\n${text}\nendstream`)
  }
  let file = '%PDF-1.4\n'
  const places = objects.map((content, index) => {
    const place = file.length
    file += `${index + 1} 0 obj\n${content}\nendobj\n`
    // Readers find an entry by its number, so each must be exactly 20 bytes: ten digits, five
    // digits, a letter, the blanks and the line end.
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const size = objects.length + 1
  // `file.length` is read before the append, so it is the place where `xref` begins. Characters
  // count as bytes here, as `pdfText` lets none above 255 through.
  file += `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF`
  return Uint8Array.from(file, letter => letter.charCodeAt(0))
}

/** A zip archive without compression. */
export function archive(files: Record<string, string>) {
  const parts: Buffer[] = []
  const directory: Buffer[] = []
  let place = 0
  for (const [name, text] of Object.entries(files)) {
    const [path, content] = [Buffer.from(name), Buffer.from(text)]
    // These 26 bytes appear both in the entry's own header and in the directory. The method stays
    // 0, stored, which is why both sizes are the content's length.
    const common = Buffer.alloc(26)
    common.writeUInt16LE(20, 0)
    common.writeUInt32LE(crc32(content), 10)
    common.writeUInt32LE(content.length, 14)
    common.writeUInt32LE(content.length, 18)
    common.writeUInt16LE(path.length, 22)
    const entry = Buffer.concat([Buffer.from('PK\x03\x04'), common, path, content])
    const tail = Buffer.alloc(14)
    tail.writeUInt32LE(place, 10)
    directory.push(Buffer.from('PK\x01\x02\x14\x00'), common, tail, path)
    parts.push(entry)
    place += entry.length
  }
  const index = Buffer.concat(directory)
  const end = Buffer.alloc(18)
  end.writeUInt16LE(parts.length, 4)
  end.writeUInt16LE(parts.length, 6)
  end.writeUInt32LE(index.length, 8)
  // After the loop, `place` is the length of all entries, which is where the directory begins.
  end.writeUInt32LE(place, 12)
  return Buffer.concat([...parts, index, Buffer.from('PK\x05\x06'), end])
}

export const zipFile = (files: Record<string, string>) => answer(new Uint8Array(archive(files)), 'application/zip')

const XML = '<?xml version="1.0" encoding="UTF-8"?>'
const OFFICE = 'http://schemas.openxmlformats.org'
const RELATIONS = `${OFFICE}/officeDocument/2006/relationships`
/**
 * `book.xml` names its sheet by this `r1`, so the two must agree.
 */
const relation = (type: string, target: string) =>
  `${XML}<Relationships xmlns="${OFFICE}/package/2006/relationships"><Relationship Id="r1" Type="${RELATIONS}/${type}" Target="${target}"/></Relationships>`
const SHEETS = 'application/vnd.openxmlformats-officedocument.spreadsheetml'

export function workbook(rows: readonly (readonly (string | number)[])[]): Response {
  // Text goes inline, so the workbook needs no separate table of strings; numbers stay numeric
  // cells.
  const cell = (value: string | number) =>
    typeof value === 'number' ? `<c><v>${value}</v></c>` : `<c t="inlineStr"><is><t>${escapeHtml(value)}</t></is></c>`
  const sheetRows = rows.map(row => `<row>${row.map(cell).join('')}</row>`).join('')
  const bytes = archive({
    '[Content_Types].xml': `${XML}<Types xmlns="${OFFICE}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/book.xml" ContentType="${SHEETS}.sheet.main+xml"/><Override PartName="/sheet.xml" ContentType="${SHEETS}.worksheet+xml"/></Types>`,
    '_rels/.rels': relation('officeDocument', 'book.xml'),
    'book.xml': `${XML}<workbook xmlns="${OFFICE}/spreadsheetml/2006/main" xmlns:r="${RELATIONS}"><sheets><sheet name="Ekstre" sheetId="1" r:id="r1"/></sheets></workbook>`,
    '_rels/book.xml.rels': relation('worksheet', 'sheet.xml'),
    'sheet.xml': `${XML}<worksheet xmlns="${OFFICE}/spreadsheetml/2006/main"><sheetData>${sheetRows}</sheetData></worksheet>`,
  })
  return answer(new Uint8Array(bytes), `${SHEETS}.sheet`)
}

/** Rows under a title, in the format that the client asks for. Amounts are in lira. */
export function tableFile(title: string, rows: readonly (readonly (string | number)[])[], format: string | null) {
  if (format === 'excel') return workbook(rows)
  const text = (cell: string | number) => (typeof cell === 'number' ? formatMoney(cell, { unit: 'TL' }) : cell)
  return pdfDocument([title, '', ...rows.map(row => row.map(text).join('   '))])
}

function pngChunk(type: string, content: Buffer) {
  const named = Buffer.concat([Buffer.from(type), content])
  const [length, check] = [Buffer.alloc(4), Buffer.alloc(4)]
  // The length counts the content alone, while the checksum covers the type as well.
  length.writeUInt32BE(content.length)
  check.writeUInt32BE(crc32(named))
  return Buffer.concat([length, named, check])
}

/** A grey picture; `shadeAt` gives each pixel's brightness, up to 255. */
export function pngPicture(width: number, height: number, shadeAt: (x: number, y: number) => number) {
  const head = Buffer.alloc(13)
  head.writeUInt32BE(width)
  head.writeUInt32BE(height, 4)
  // Eight bits a pixel; the zeros after it mean greyscale, standard compression and filtering, and
  // no interlacing.
  head[8] = 8
  // Each row begins with the number of its filter: none.
  const rows = Array.from({ length: height }, (_, y) =>
    Uint8Array.from({ length: width + 1 }, (_, x) => (x === 0 ? 0 : shadeAt(x - 1, y))),
  )
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    pngChunk('IHDR', head),
    pngChunk('IDAT', deflateSync(Buffer.concat(rows))),
    pngChunk('IEND', Buffer.alloc(0)),
  ])
}
