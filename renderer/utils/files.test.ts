/*
 * Runs tables of headers and byte counts through the two pure helpers, which need no browser.
 */
import { expect, test } from 'vitest'
import { fileNameFromDisposition, formatFileSize } from './files'

// A lone `%C3` is broken UTF-8: decoding fails and the plain name is used.
test.each([
  [`attachment; filename="rapor.xlsx"; filename*=UTF-8''Destek%20%C3%96zeti.xlsx`, 'Destek Özeti.xlsx'],
  ['attachment; filename="a;b.pdf"', 'a;b.pdf'],
  ['attachment; filename=fatura.pdf ; size=5', 'fatura.pdf'],
  [`attachment; filename*=UTF-8''%C3; filename=fatura.pdf`, 'fatura.pdf'],
  ['attachment', 'belge.pdf'],
  [undefined, 'belge.pdf'],
])('%s names the file %s', (header, name) => {
  expect(fileNameFromDisposition({ 'content-disposition': header }, 'belge.pdf')).toBe(name)
})

// 1,048,575 bytes are one short of a MiB, so they stay in KB and round up to 1024.
test.each([
  [1023, '1023 B', '1023 B'],
  [1536, '1,5 KB', '2 KB'],
  [1_048_575, '1024,0 KB', '1024 KB'],
  [20 * 1024 * 1024, '20,0 MB', '20.0 MB'],
  [-1, '-', '-'],
])('%i bytes', (bytes, text, other) => {
  expect(formatFileSize(bytes)).toBe(text)
  expect(formatFileSize(bytes, { kilobyteDecimals: 0, separator: '.' })).toBe(other)
})
