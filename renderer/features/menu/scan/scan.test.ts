/*
 * Checks the rules for choosing files, the error texts and the notes about doubled items, without
 * rendering a component. `file` and `refusal` build the input: files that merely claim a size, and
 * Axios errors that carry an answer of the server.
 */
import { AxiosError } from 'axios'
import { expect, test } from 'vitest'
import { scanFailure } from './scanErrors'
import { acceptScanFiles, addScanFiles, scanFileKind } from './scanFiles'
import { scanNotes } from './scanNotes'

const file = (name: string, megabytes = 1, type = '') => {
  // The file is empty and gets its size as an own property, which hides the read-only one of
  // `File`. So a test of the 50 MB limit needs no such memory.
  const made = new File([], name, { type })
  Object.defineProperty(made, 'size', { value: megabytes * 1024 * 1024 })
  return made
}

test.each([
  ['IMG_1.HEIC', '', 'heic'],
  ['foto.jpg', 'image/heic', 'heic'],
  ['menu.pdf', '', 'pdf'],
  ['menu', 'application/pdf', 'pdf'],
  ['sayfa.JPEG', '', 'image'],
  ['sayfa.gif', 'image/gif', 'unsupported'],
])('%s of type "%s" is of kind %s', (name, type, kind) => expect(scanFileKind({ name, type })).toBe(kind))

test('up to fifteen readable files are accepted in their order, and the others are explained', () => {
  // With 14 files already chosen there is room for one: "c.jpg" takes it and "d.png" is cut off.
  // The HEIC and GIF files use up no room.
  const { accepted, warnings } = acceptScanFiles(
    ['a.heic', 'b.gif', 'c.jpg', 'd.png'].map(name => file(name)),
    14,
  )
  expect(accepted.map(({ name }) => name)).toEqual(['c.jpg'])
  expect(warnings).toEqual([
    expect.stringMatching(/^"a.heic": HEIC/),
    expect.stringMatching(/^"b.gif" desteklenmiyor/),
    'En fazla 15 dosya seçebilirsiniz.',
  ])
})

// In the last row, four files of 9.5 MB and "e.pdf" make 47 MB. "f.pdf" would make it 56 MB and
// ends the adding, so "g.pdf" is left out too, although its 1 MB would fit.
test.each([
  ['the same photo twice', [file('a.jpg'), file('a.jpg')], 1, []],
  ['a large PDF', [file('a.pdf', 12), file('b.jpg', 12)], 1, ['"a.pdf" çok büyük (en fazla 10 MB).']],
  [
    'too much in all',
    [...'abcd'].map(name => file(`${name}.pdf`, 9.5)).concat(file('e.pdf', 9), file('f.pdf', 9), file('g.pdf', 1)),
    5,
    ['Dosyaların toplam boyutu en fazla 50 MB olabilir.'],
  ],
])('%s', (_, files, count, warnings) => {
  const added = addScanFiles(
    [],
    files.map(file => ({ file })),
  )
  expect([added.files.length, added.warnings]).toEqual([count, warnings])
})

const refusal = (status: number, data = {}) =>
  Object.assign(new AxiosError('Request failed'), { response: { status, data, headers: {} } })

// 3700 seconds are 61 minutes and 40 seconds, rounded up to 1 hour 2 minutes. Status 429 rules out
// another try whatever the code, while for 504 a known code outweighs the status.
test.each([
  [refusal(429, { retryAfterSeconds: 3700 }), 2, 'Lütfen 1 saat 2 dakika sonra', false],
  [refusal(429, { errorCode: 'MENU_SCAN_AI_TIMEOUT' }), 2, 'Lütfen bir süre sonra', false],
  [refusal(409, { errorCode: 'MENU_SCAN_IN_PROGRESS' }), 2, 'zaten okunuyor', false],
  [refusal(504, { errorCode: 'MENU_SCAN_IN_PROGRESS' }), 2, 'zaten okunuyor', false],
  [refusal(502, { errorCode: 'MENU_SCAN_AI_TIMEOUT', error: 'Model yanıt vermedi' }), 2, 'Model yanıt vermedi', true],
  [new AxiosError('timeout', 'ECONNABORTED'), 2, 'Lütfen tekrar deneyin', true],
  [new AxiosError('Network Error', 'ERR_NETWORK'), 5, 'Daha az dosyayla', true],
  [refusal(413), 5, 'Dosyalar çok büyük', false],
  [refusal(500), 5, 'şu anda okunamadı', false],
])('%s with %i files says "%s", another try: %s', (error, fileCount, text, canRetry) =>
  expect(scanFailure(error, fileCount)).toEqual({ text: expect.stringContaining(text), canRetry }),
)

test('an item that may be there twice counts for each of its reasons', () => {
  const item = { id: '', name: '', categoryName: '', price: null, reasonText: '' }
  // The first entry has no `reasons`, so its `reason` counts alone. The second counts in both
  // notes, which makes 2 and 1.
  const needsReview = [
    { ...item, reason: 'NAME_CONFLICT' },
    { ...item, reason: 'NAME_CONFLICT', reasons: ['NAME_CONFLICT', 'POSSIBLE_DUPLICATE'] },
  ]
  expect(scanNotes({ duplicatesInScan: 0, needsReview })).toEqual([
    expect.stringMatching(/^2 ürün menünüzde başka/),
    expect.stringMatching(/^1 ürünün kategorisinde/),
  ])
})
