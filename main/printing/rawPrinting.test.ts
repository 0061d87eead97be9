import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { hasCups, startCups } from '../../stand-ins/printer/cups'
import { startReceiptPrinter } from '../../stand-ins/printer/receiptPrinter'
import { CUPS_SPOOLER, createRawPrinting, type Spooler, WINDOWS_SPOOLER } from './rawPrinting'

const installed = async (name: string) => ({ ok: true, name: name.toUpperCase() }) as const
const ticket = Buffer.from('\x1B@Fiş\n\x1DV\x01')

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllEnvs()
})

test('a queue of the operating system gets the very bytes, under its installed name', async ({ skip }) => {
  skip(!hasCups, 'cupsd is not installed')
  const printer = await startReceiptPrinter()
  const cups = await startCups({ 'POS-80': printer })
  vi.stubEnv('CUPS_SERVER', cups.server)
  const print = createRawPrinting(installed, CUPS_SPOOLER)
  expect(await print('pos-80', ticket)).toEqual({ success: true })
  await expect.poll(() => printer.jobs[0]?.isComplete).toBe(true)
  expect(printer.jobs[0]?.bytes).toEqual(ticket)
  expect(await print('yok', ticket)).toEqual({ success: false, error: 'Ham ESC/POS yazdirma basarisiz: 1' })
  await cups.stop()
  await printer.switchOff()
})

const shell = (script: string): Spooler => ({
  program: 'sh',
  paths: ['/yok/sh', '/bin/sh'],
  job: (_, input) => ({ args: ['-c', script], input }),
})

test.each<[string, Spooler, Buffer, object]>([
  ['takes the job', shell('cat'), ticket, { success: true }],
  ['refuses it', shell('exit 1'), ticket, { error: 'Ham ESC/POS yazdirma basarisiz: 1' }],
  ['is stopped', shell('kill -9 $$'), ticket, { timedOut: true, error: expect.stringContaining('zaman asimina') }],
  ['breaks off while writing', shell('exit 3'), ticket, { timedOut: true }],
  ['is missing', { ...shell(''), paths: ['/yok/sh'] }, ticket, { error: expect.stringContaining('sh bulunamadi') }],
  ['takes 256 KB', shell('cat >/dev/null'), Buffer.alloc(262_144), { success: true }],
  ['never sees more', shell('exit 0'), Buffer.alloc(262_145), { error: expect.stringContaining('en fazla 256KB') }],
  ['never sees nothing', shell('exit 0'), Buffer.of(), { error: 'Yazdirilacak ESC/POS icerigi bos' }],
])('a spooler that %s', async (_, spooler, bytes, answer) => {
  expect(await createRawPrinting(installed, spooler)('POS', bytes)).toMatchObject({ success: false, ...answer })
})

test('a printer that is not installed gets nothing', async () => {
  const refused = async () => ({ ok: false, reason: 'not-installed', error: 'kurulu degil' }) as const
  const print = createRawPrinting(refused, shell('exit 0'))
  expect(await print('POS', ticket)).toEqual({ success: false, error: 'kurulu degil', targetRejected: true })
})

test('on Windows neither the name nor the bytes become part of a command', () => {
  const { args, input, env } = WINDOWS_SPOOLER.job('Kasa "1" $x', ticket)
  expect(args.join(' ')).not.toContain('Kasa')
  expect(env?.KRVT_PRINTER_NAME).toBe('Kasa "1" $x')
  expect(Buffer.from(String(input), 'base64')).toEqual(ticket)
})
