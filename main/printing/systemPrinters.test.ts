/*
 * Runs the settings list and the name check for printing against fake printer sources: one that
 * answers, none at all, one that hangs and one whose answer changes. Both paths meet in the cache
 * of installed names, which a successful settings list fills and a print reads. Fake timers make
 * the time-outs and the age of that list exact.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createSystemPrinters } from './systemPrinters'

const SHARE = '\\\\sunucu\\yazici'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

test('the settings screen gets every printer that has a name', async () => {
  // The display name falls back to the description and then to the name; entries without a usable
  // name are dropped.
  const listed = [
    { name: 'POS-80', displayName: '', description: 'Kasa', options: {} },
    { name: '', displayName: 'Adsız' },
    { name: 'A4', isDefault: true, status: 3 },
    null,
  ]
  const { listSystemPrinters } = createSystemPrinters(() => ({ getPrintersAsync: async () => listed }))
  expect(await listSystemPrinters()).toEqual({
    success: true,
    printers: [
      { name: 'POS-80', displayName: 'Kasa', isDefault: false, status: 0 },
      { name: 'A4', displayName: 'A4', isDefault: true, status: 3 },
    ],
  })
})

test('without a window there is no list', async () => {
  const { listSystemPrinters } = createSystemPrinters(() => undefined)
  const error = 'Aktif pencere yok, yazici listesi alinamadi'
  expect(await listSystemPrinters()).toEqual({ success: false, printers: [], error })
})

test('a hanging list holds local printers back for a second and refuses what only the list could prove', async () => {
  const { listSystemPrinters, resolveSystemPrinterName } = createSystemPrinters(() => ({
    getPrintersAsync: () => new Promise(() => {}),
  }))
  const local = resolveSystemPrinterName(' POS-80 ')
  const share = resolveSystemPrinterName(SHARE)
  // The local name already passes without a list, so it waits only the usual second. The share
  // waits 6000 ms in all, counted from the same start.
  await vi.advanceTimersByTimeAsync(1000)
  expect(await local).toEqual({ ok: true, name: 'POS-80' })
  await vi.advanceTimersByTimeAsync(5000)
  expect(await share).toMatchObject({ ok: false, reason: 'unverified-remote' })
  const list = listSystemPrinters()
  await vi.advanceTimersByTimeAsync(8000)
  expect(await list).toEqual({ success: false, printers: [], error: 'Yazici listesi zaman asimi' })
})

test('a printer installed a moment ago is found', async () => {
  const getPrintersAsync = vi.fn(async () => [{ name: 'POS-80' }])
  const { listSystemPrinters, resolveSystemPrinterName } = createSystemPrinters(() => ({ getPrintersAsync }))
  await listSystemPrinters()
  // At 20 s the list is still fresh enough for the first check, which misses the share. It is also
  // older than the 15 s minimum, so the second check may fetch a new one.
  await vi.advanceTimersByTimeAsync(20_000)
  getPrintersAsync.mockResolvedValue([{ name: 'POS-80' }, { name: SHARE }])
  expect(await resolveSystemPrinterName(SHARE)).toEqual({ ok: true, name: SHARE })
  expect(await resolveSystemPrinterName('pos-80')).toEqual({ ok: true, name: 'POS-80' })
  expect(getPrintersAsync).toHaveBeenCalledTimes(2)
})
