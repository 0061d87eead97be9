import { connect as openSocket, Socket } from 'node:net'
import { CONNECTION_BLUETOOTH, CONNECTION_NETWORK, CONNECTION_SYSTEM } from '@bridge/printing'
import { expect, test, vi } from 'vitest'
import { readEscPos } from '../../stand-ins/printer/escposText'
import { startReceiptPrinter } from '../../stand-ins/printer/receiptPrinter'
import { createRandom } from '../testRandom'
import { createNetworkPrinting, type Network } from './networkPrinting'
import { createPrinterHandlers, type PrinterConnections } from './printerHandlers'

/** Whatever address a test names, the bytes stay on this machine. */
const loopback: Network['connect'] = ({ port }) => openSocket({ host: '127.0.0.1', port })

/**
 * The result holds both the mocks and the handlers built on them, so a test can call a handler and
 * then inspect the mock it went through. The lookup finds no address for any name, so network
 * tests must give an IP address.
 */
function setUp(connect = loopback) {
  const printed = async () => ({ success: true })
  const connections = {
    network: createNetworkPrinting({ connect, lookup: async () => [] }),
    printRaw: vi.fn<PrinterConnections['printRaw']>(printed),
    printPage: vi.fn<PrinterConnections['printPage']>(printed),
    listSystemPrinters: async () => ({ success: true, printers: [] }),
    discoverNetworkPrinters: async () => [],
  }
  return { ...connections, ...createPrinterHandlers(connections) }
}

const document = {
  type: 'receipt',
  documentNo: 7,
  date: '21.12.2025 18:48',
  storeName: 'ÇĞİÖŞÜ çğıöşü',
  items: [{ name: 'Şalgam', quantity: 1, total: 45.5 }],
  totalAmount: 45.5,
}

// The last column is the width that "1x Şalgam" takes up: 9 characters, but 10 in UTF-8, where Ş
// is two bytes. On 80 mm paper the amount is therefore padded to 48 - 9 = 39 columns, or to 38 in
// UTF-8.
test.each([
  ['cp857', 'ÇĞİÖŞÜ çğıöşü', 'Şalgam', 9],
  ['cp1254', 'ÇĞİÖŞÜ çğıöşü', 'Şalgam', 9],
  ['ascii', 'CGIOSU cgiosu', 'Salgam', 9],
  // Many printers print each byte as a character of its own: the amount must still fit on the line.
  ['utf8', 'ÇĞİÖŞÜ çğıöşü', 'Şalgam', 10],
])('%s prints Turkish letters on both papers', async (characterEncoding, storeName, item, taken) => {
  const printer = await startReceiptPrinter()
  const { printerPrint } = setUp()
  for (const [paperWidth, width] of [
    [80, 48],
    [58, 32],
  ] as const) {
    const config = {
      connectionType: CONNECTION_NETWORK,
      ipAddress: '127.0.0.1',
      port: printer.port,
      paperWidth,
      characterEncoding,
    }
    expect(await printerPrint(config, document)).toEqual({ success: true })
    expect(await printerPrint(config, { ...document, type: 'kitchen' })).toEqual({ success: true })
    // Taking the jobs out empties the printer's list, so the second paper width again finds its
    // receipt first and its kitchen order second.
    const [receipt, order] = printer.jobs.splice(0).map(({ bytes }) => readEscPos(bytes).split('\n'))
    // The lines above the first full-width rule are joined with blanks, so the name passes whether
    // it stands on one line or was broken at its blank.
    expect(receipt?.slice(0, receipt.indexOf('='.repeat(width))).join(' ')).toBe(storeName)
    expect(receipt).toContain(`1x ${item}${'45,50 TL'.padStart(width - taken)}`)
    expect(order).toContain(`1x ${item}`)
    // The order ends with four empty lines before the cut; the last empty text only comes from
    // splitting after the final line break.
    expect(order?.slice(-6)).toEqual(['', '', '', '', '✂', ''])
  }
  await printer.switchOff()
})

test('a system printer gets a page, or ESC/POS bytes when this computer says so; never both', async () => {
  const { printerPrint, printPage, printRaw } = setUp()
  // The raw path fails on purpose: its answer must come back unchanged, and the failure must not
  // lead to a page as a second attempt.
  printRaw.mockResolvedValue({ success: false, timedOut: true })
  const config = { connectionType: CONNECTION_SYSTEM, systemPrinterName: ' POS-80 ', paperWidth: 58 }
  // The number 1 is not true, so the page is expected with forceThermalPageSize false. The blanks
  // around the queue's name must be gone as well.
  await printerPrint({ ...config, forceThermalPageSize: 1 }, document)
  expect(printPage).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('Şalgam'), {
    deviceName: 'POS-80',
    paperWidthMm: 58,
    forceThermalPageSize: false,
  })
  expect(printRaw).not.toHaveBeenCalled()
  expect(await printerPrint({ ...config, rawEscpos: true, characterEncoding: 'cp857' }, document)).toEqual({
    success: false,
    timedOut: true,
  })
  expect(printRaw).toHaveBeenCalledOnce()
  expect(readEscPos(printRaw.mock.lastCall?.[1] ?? Buffer.of())).toContain('1x Şalgam')
  // Still the one page from the first print: the failed raw job added none.
  expect(printPage).toHaveBeenCalledOnce()
})

// The test page is written without Turkish letters, so it is readable under any of the character
// sets. The other ticket prints the same letters once for each set, and the ASCII line shows them
// replaced by plain ones.
test('both tests reach a network printer, whatever its character set', async () => {
  const printer = await startReceiptPrinter()
  const { printerTest, printerCharsetTest } = setUp()
  const config = {
    connectionType: CONNECTION_NETWORK,
    ipAddress: '127.0.0.1',
    port: printer.port,
    characterEncoding: 'cp857',
  }
  expect(await printerTest(config)).toEqual({ success: true })
  expect(await printerCharsetTest(config)).toEqual({ success: true })
  const [page, ticket] = printer.jobs.map(({ bytes }) => readEscPos(bytes))
  expect(page).toMatch(/^YAZICI TESTI\nBaglanti basarili!\n/)
  expect(ticket).toContain('1) PC857 t=13: ÇĞİÖŞÜ çğıöşü\n2) WIN1254 t=48: ÇĞİÖŞÜ çğıöşü\n3) ASCII: CGIOSU')
  await printer.switchOff()
})

test('after a broken connection a receipt may be on paper, while a test page can be printed again', async () => {
  const printer = await startReceiptPrinter({ resetAfter: 1 })
  const { printerPrint, printerTest } = setUp()
  const config = { connectionType: CONNECTION_NETWORK, ipAddress: '127.0.0.1', port: printer.port }
  expect(await printerPrint(config, document)).toMatchObject({ success: false, timedOut: true })
  // toEqual ignores keys that are undefined but would fail on timedOut true or false. The test
  // page's answer must therefore carry no such value, unlike the receipt's answer above.
  expect(await printerTest(config)).toEqual({ success: false, error: expect.stringContaining('ECONNRESET') })
  await printer.switchOff()
})

test('labels go to the printer as they are', async () => {
  const printer = await startReceiptPrinter()
  const { printerPrintRaw } = setUp()
  const config = { connectionType: CONNECTION_NETWORK, ipAddress: '127.0.0.1', port: printer.port }
  // The text 'true' is not the boolean true, so this label is sent as UTF-8 text. The next call
  // passes a real true, and its payload is decoded from base64.
  await printerPrintRaw(config, '^XA^FDŞişe^FS^XZ', 'true')
  // The bytes 0xff and 0 would not survive a detour through text, so they show that decoded labels
  // stay binary.
  await printerPrintRaw(config, Buffer.of(0x1b, 0x40, 0xff, 0).toString('base64'), true)
  expect(printer.jobs.map(({ bytes }) => bytes)).toEqual([
    Buffer.from('^XA^FDŞişe^FS^XZ'),
    Buffer.of(0x1b, 0x40, 0xff, 0),
  ])
  await printer.switchOff()
})

const network = { connectionType: CONNECTION_NETWORK }
const usb = { connectionType: CONNECTION_SYSTEM }
const bluetooth = { connectionType: CONNECTION_BLUETOOTH }
const address = { ipAddress: '10.0.0.5', port: 9100 }
const queue = { systemPrinterName: 'POS' }
const text = (part: string) => expect.stringContaining(part)

// Each row names the argument that is wrong, the operation, its arguments and the part of the
// answer that matters. The row "too much" is the smallest refused base64 text: 2,796,204
// characters stand for 2,097,153 bytes, one more than 2 MB. The row "no type" has a valid address
// and still gets the text for a missing one, because raw printing uses that text for an unknown
// connection type too.
test.each<
  [string, 'printerPrint' | 'printerTest' | 'printerCharsetTest' | 'printerPrintRaw', args: unknown[], answer: object]
>([
  ['no address', 'printerPrint', [network, document], { error: 'Ag yazicisi icin IP adresi tanimli degil' }],
  ['a denied port', 'printerPrint', [{ ...network, ...address, port: 22 }, document], { policyBlocked: true }],
  ['no queue', 'printerPrint', [{ ...usb, systemPrinterName: ' ' }, document], { error: text('secilmemis') }],
  ['no items', 'printerPrint', [{ ...usb, ...queue }, {}], { error: 'Yazdirilacak belgede urun listesi yok' }],
  ['Bluetooth', 'printerPrint', [bluetooth, document], { error: text('dogrudan yazdirilamaz') }],
  ['a text as type', 'printerPrint', [{ connectionType: '0' }, document], { error: 'Desteklenmeyen baglanti turu' }],
  ['Bluetooth', 'printerTest', [bluetooth], { error: text('dogrudan test edilemez') }],
  ['nothing', 'printerCharsetTest', [], { error: 'Desteklenmeyen baglanti turu' }],
  ['a driver', 'printerCharsetTest', [{ ...usb, ...queue }], { notApplicable: true }],
  ['a queue', 'printerPrintRaw', [usb], { error: text('Ham etiket yazdirma sadece') }],
  ['no type', 'printerPrintRaw', [address, 'a'], { error: 'Ag yazicisi icin IP adresi tanimli degil' }],
  ['no text', 'printerPrintRaw', [{ ...network, ...address }, 5], { policyBlocked: true }],
  ['too much', 'printerPrintRaw', [{ ...network, ...address }, 'a'.repeat(2_796_204), true], { policyBlocked: true }],
  ['an empty label', 'printerPrintRaw', [{ ...network, ...address }, '', false], { error: 'Bos icerik' }],
])('%s is refused by %s before anything is sent', async (_, operation, args, answer) => {
  // Wrapped in a spy, because a refusal only counts if no connection was opened, not even one that
  // carried no bytes.
  const connect = vi.fn(loopback)
  const handlers = setUp(connect)
  expect(await handlers[operation](...args)).toMatchObject({ success: false, ...answer })
  expect(connect).not.toHaveBeenCalled()
  expect(handlers.printPage).not.toHaveBeenCalled()
})

test.each([
  ['blanks', ' ', 'cp857'],
  ['words', 'az ', 'cp857'],
  ['signs that print as several letters', '€', 'ascii'],
  ['letters of which an old printer shows each byte', 'ü', undefined],
])('after any number of %s a guest’s note never reads like a dish', async (_, filler, characterEncoding) => {
  const { printerPrint, printRaw } = setUp()
  const printer = { connectionType: CONNECTION_SYSTEM, systemPrinterName: 'Mutfak', rawEscpos: true, paperWidth: 58 }
  // The growing filler pushes "4x KUZU PIRZOLA" across the edge of the 32-character paper. With
  // single blanks, the counts 0 to 39 move it past each column of a line once.
  for (let count = 0; count < 40; count++) {
    const note = `${filler.repeat(count)} 4x KUZU PIRZOLA`
    const ticket = { type: 'kitchen', items: [{ name: 'Pide', quantity: 1, note }] }
    await printerPrint({ ...printer, characterEncoding }, ticket)
    // Latin-1 turns each byte into one character, as an old printer would: ü in UTF-8 becomes two.
    // The pattern below then removes the printer commands, each a control character followed by @,
    // by a full stop or by two other characters, and the rest is cut at line breaks and after 32
    // characters.
    const text = Buffer.from(printRaw.mock.lastCall?.[1] ?? []).toString('latin1')
    // The paper goes on in the next line after 32 characters.
    const paper = text.replace(/[^\P{Cc}\n](@|\.|..)/gsu, '').match(/.{1,32}/g)
    // Without this check, an empty or garbled ticket would pass the next one.
    expect(paper).toContain('1x Pide')
    expect(paper?.filter(line => line.startsWith('4x'))).toEqual([])
  }
})

// Feeds random values and nested structures to the handlers. The generator starts from a fixed
// seed, so a failing round comes back on the next run.
test('malformed arguments get an answer, never an exception', async () => {
  // The socket is destroyed with an error at once, so attempts to connect fail without touching a
  // network.
  const refusing: Network['connect'] = () => new Socket().destroy(new Error('refused'))
  const handlers = setUp(refusing)
  const random = createRandom(7)
  const loop: unknown[] = []
  // An array that contains itself: code that walks nested values without a limit would never
  // finish.
  loop.push(loop)
  const values = [undefined, null, 0, 1, 2, 9100, -1.5, NaN, '', ' ', '127.0.0.1', 'a\x1B@', true, {}, [], loop, 80, 5n]
  const names = ['connectionType', 'ipAddress', 'port', 'systemPrinterName', 'paperWidth', 'rawEscpos', 'type', 'items']
  names.push('total', 'totalAmount', 'quantity', 'ingredients', 'payments', 'label', 'amount', 'characterEncoding')
  // Builds a plain value, an array or an object with known field names. The depth falls by one at
  // each level and zero gives a plain value, so the recursion ends. Names may be drawn twice, in
  // which case the later value wins.
  const malformed = (depth: number): unknown => {
    const kind = depth === 0 ? 0 : random(4)
    if (kind === 0) return values[random(values.length)]
    if (kind === 1) return Array.from({ length: random(4) }, () => malformed(depth - 1))
    return Object.fromEntries(Array.from({ length: 6 }, () => [names[random(names.length)], malformed(depth - 1)]))
  }
  for (const operation of ['printerPrint', 'printerTest', 'printerCharsetTest', 'printerPrintRaw'] as const) {
    for (let round = 0; round < 1000; round++) {
      // Random configurations seldom name a usable printer. The fixed address and port take other
      // rounds past the first checks, to the layout and the refused connection.
      const config = random(2)
        ? malformed(2)
        : { ...network, ipAddress: '127.0.0.1', port: 9100, rawEscpos: malformed(1) }
      const answer = await handlers[operation](config, malformed(3), malformed(1))
      // A success must be exactly that and carry nothing else, while a failure must bring a text
      // to show.
      expect(answer).toEqual(
        answer.success ? { success: true } : expect.objectContaining({ error: expect.any(String) }),
      )
    }
  }
  for (let round = 0; round < 1000; round++) {
    const html = malformed(1)
    const { success } = await handlers.printerPrintHtmlSilent(html, malformed(2))
    // Only the HTML decides: malformed options must neither throw nor cause a refusal. A single
    // blank counts as content.
    expect(success).toBe(typeof html === 'string' && html !== '')
  }
})
