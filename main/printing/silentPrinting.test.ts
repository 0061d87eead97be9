import { EventEmitter } from 'node:events'
import type { SilentPrintOptions } from '@bridge/printing'
import type { WebContentsPrintOptions } from 'electron'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createSilentPrinting, type PrintWindow, type SilentPrintingHost } from './silentPrinting'

class FakeWindow extends EventEmitter {
  destroyed = false
  pages: string[] = []
  jobs: WebContentsPrintOptions[] = []

  constructor(readonly world: { heightPx: unknown; spoolerHangs: boolean }) {
    super()
  }

  isDestroyed = () => this.destroyed
  destroy = () => {
    this.destroyed = true
    this.emit('closed')
  }
  loadURL = async (address: string) => {
    if (address.includes('yuklenmeyen')) await new Promise(() => {})
    this.pages.push(decodeURIComponent(address.replace('data:text/html;charset=utf-8,', '')))
  }
  webContents: PrintWindow['webContents'] = {
    setWindowOpenHandler: () => {},
    on: () => {},
    executeJavaScript: async () => this.world.heightPx,
    print: (options, done) => {
      this.jobs.push(options)
      if (!this.world.spoolerHangs) setTimeout(done, 100, true, '')
    },
  }
}

function setUp() {
  const world = { heightPx: 378 as unknown, spoolerHangs: false, defaultPrinter: 'POS-80' }
  const main = new FakeWindow(world)
  const windows = [main]
  const printWindows: FakeWindow[] = []
  const openWindow = vi.fn<SilentPrintingHost['openWindow']>(() => {
    const window = new FakeWindow(world)
    windows.push(window)
    printWindows.push(window)
    return window
  })
  const printing = createSilentPrinting({
    openWindow,
    allWindows: () => windows,
    resolveSystemPrinterName: async name =>
      name === 'POS-80' ? { ok: true, name } : { ok: false, reason: 'not-installed', error: 'kurulu degil' },
    readDefaultPrinter: async () => `\r\n    Device    REG_SZ    ${world.defaultPrinter},winspool,Ne00:\r\n\r\n`,
  })
  const print = (html: string, options?: SilentPrintOptions) => printing.enqueueSilentHtmlPrint(html, options)
  return { world, main, printWindows, openWindow, print }
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('jobs print one after another in one hidden window, and a refused one stops nothing', async () => {
  const { print, printWindows, openWindow } = setUp()
  const answers = [print('bir', { deviceName: 'POS-80' }), print('iki', { deviceName: '\\\\uzak\\pos' }), print('üç')]
  await vi.advanceTimersByTimeAsync(50)
  expect(printWindows[0]?.jobs).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(150)
  expect(await Promise.all(answers)).toEqual([
    { success: true },
    { success: false, error: 'kurulu degil', targetRejected: true },
    { success: true },
  ])
  expect(printWindows).toHaveLength(1)
  expect(printWindows[0]?.pages).toEqual(['bir', 'üç'])
  const silent = {
    silent: true,
    printBackground: true,
    margins: { marginType: 'none' },
    usePrinterDefaultPageSize: true,
  }
  expect(printWindows[0]?.jobs).toEqual([{ ...silent, deviceName: 'POS-80' }, silent])
  expect(openWindow).toHaveBeenCalledWith({
    show: false,
    webPreferences: expect.objectContaining({ javascript: false, sandbox: true, partition: 'print-receipts' }),
  })
})

test.each(['Microsoft Print to PDF', 'Microsoft XPS Document Writer', 'Faks', 'OneNote (Desktop)'])(
  'a default printer without paper, %s, gets nothing, and holds up no job for another one',
  async defaultPrinter => {
    const { world, print, printWindows } = setUp()
    world.defaultPrinter = defaultPrinter
    const answers = [print('penceresiz'), print('kâğıda', { deviceName: 'POS-80' })]
    await vi.advanceTimersByTimeAsync(100)
    expect(await Promise.all(answers)).toMatchObject([{ success: false }, { success: true }])
    expect(printWindows.map(({ pages }) => pages)).toEqual([['kâğıda']])
  },
)

test('the window waits a minute for the next job', async () => {
  const { print, printWindows } = setUp()
  void print('bir')
  await vi.advanceTimersByTimeAsync(30_000)
  void print('iki')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(printWindows.map(({ destroyed }) => destroyed)).toEqual([false])
  await vi.advanceTimersByTimeAsync(100)
  expect(printWindows.map(({ destroyed }) => destroyed)).toEqual([true])
})

test.each<[paperWidthMm: number | undefined, heightPx: unknown, size: object | undefined]>([
  [58, 378, { width: 58_000, height: 102_013 }],
  [undefined, 1, { width: 80_000, height: 10_000 }],
  [80, 11_338, { width: 80_000, height: 3_000_000 }],
  [76, 378, undefined],
  [80, 'x', undefined],
])('paper of %s mm with a page %s pixels high', async (paperWidthMm, heightPx, pageSize) => {
  const { world, print, printWindows, openWindow } = setUp()
  world.heightPx = heightPx
  void print('sürücünün boyu')
  await vi.advanceTimersByTimeAsync(100)
  const printed = print('ölçülen boy', { paperWidthMm, forceThermalPageSize: true })
  await vi.advanceTimersByTimeAsync(100)
  expect(await printed).toEqual({ success: true })
  expect(openWindow.mock.lastCall?.[0].webPreferences?.javascript).toBe(true)
  expect(printWindows[0]?.destroyed).toBe(true)
  expect(printWindows[1]?.jobs[0]).toMatchObject(pageSize ? { pageSize } : { usePrinterDefaultPageSize: true })
})

test('a job without an answer may have printed; the next gets a new window', async () => {
  const { world, print, printWindows } = setUp()
  const answers = [print('yanıtsız'), print('sonraki')]
  world.spoolerHangs = true
  await vi.advanceTimersByTimeAsync(14_999)
  world.spoolerHangs = false
  await vi.advanceTimersByTimeAsync(101)
  expect(await Promise.all(answers)).toEqual([
    { success: false, timedOut: true, error: expect.stringContaining('zaman asimina ugradi') },
    { success: true },
  ])
  expect(printWindows.map(({ destroyed }) => destroyed)).toEqual([true, false])
})

test.each([
  ['a page that never loads', 'yuklenmeyen', 'Fis icerigi yuklenemedi (zaman asimi)'],
  ['a page that is too large', 'ş'.repeat(131_073), 'Yazdirilacak icerik cok buyuk (en fazla 256KB)'],
])('%s is not printed', async (_, html, error) => {
  const { print } = setUp()
  const answers = [print(html), print('yarım \uD83C emoji')]
  await vi.advanceTimersByTimeAsync(5100)
  expect(await Promise.all(answers)).toEqual([{ success: false, error }, { success: true }])
})

test('the hidden window does not outlive the last other window', async () => {
  const { print, printWindows, main } = setUp()
  void print('son fiş')
  await vi.advanceTimersByTimeAsync(100)
  main.destroy()
  expect(printWindows[0]?.destroyed).toBe(true)
})
