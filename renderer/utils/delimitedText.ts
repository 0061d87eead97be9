/** Spreadsheets read UTF-8 only behind it. */
const BYTE_ORDER_MARK = '\uFEFF'

const FORMATS = {
  csv: { separator: ';', lineBreak: '\r\n' },
  tsv: { separator: '\t', lineBreak: '\n' },
}

/** A table as Turkish spreadsheets open it. */
export function writeDelimitedText(rows: readonly (readonly string[])[], format: keyof typeof FORMATS): string {
  const { separator, lineBreak } = FORMATS[format]
  const cell = (text: string) =>
    /["\r\n]/.test(text) || text.includes(separator) ? `"${text.replaceAll('"', '""')}"` : text
  return BYTE_ORDER_MARK + rows.map(row => row.map(cell).join(separator)).join(lineBreak)
}

/** The separator that the first line holds most often. */
function guessSeparator(text: string): string {
  const [firstLine = ''] = text.split('\n', 1)
  const count = (separator: string) => firstLine.split(separator).length
  return ['\t', ';', ','].reduce((best, separator) => (count(separator) > count(best) ? separator : best))
}

/** The trimmed cells of a pasted table or a chosen file, without its empty lines. */
export function readDelimitedText(input: string): string[][] {
  const text = input.replace(BYTE_ORDER_MARK, '').replace(/^\s*\n/, '')
  const separator = guessSeparator(text)
  // A cell in quotes may hold the separator and line breaks. A quote that isn't closed is a letter like any other: 5" boru.
  const cell = new RegExp(
    `(${separator}|\\r?\\n) *(?:"((?:[^"]|"")*)" *(?=${separator}|\\r?\\n|$)|([^${separator}\\r\\n]*))`,
    'g',
  )
  const rows: string[][] = []
  for (const [, before, quoted, plain = ''] of `\n${text}`.matchAll(cell)) {
    if (before !== separator) rows.push([])
    rows.at(-1)?.push((quoted?.replaceAll('""', '"') ?? plain).trim())
  }
  return rows.filter(row => row.some(Boolean))
}
