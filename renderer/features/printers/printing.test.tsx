/*
 * Tests the printer settings screen the way a user works with it, from pressing buttons to reading
 * the messages. openPrinters opens the screen with the desktop host that a test asks for, or with
 * none, and returns helpers to press buttons and to read the printers that the simulated service
 * holds. The expectations look at visible texts, at those stored printers and at localStorage. The
 * later tests follow a printer test along its three routes: host, print agent and server.
 */
import type { DesktopBridge } from '@bridge/operations'
import type { PrinterResult } from '@bridge/printing'
import { screen, within } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { setPrintAgentUrl } from '@/print/localSettings'
import { openScreen } from '@/testScreen'
import { PrintAgent } from '../../../stand-ins/printAgent/agent'
import { printers } from '../../../stand-ins/service/features/printers/printers'

// Bridge, agent address and fetch are global and decide the route of a printer test, so a leftover
// would send a later test down the wrong one.
afterEach(() => {
  delete window.desktopBridge
  setPrintAgentUrl('')
  vi.unstubAllGlobals()
})

async function openPrinters(host?: Partial<DesktopBridge>) {
  // Set before the screen opens, so that the first render already finds the host.
  window.desktopBridge = host
  const { service, user } = await openScreen('/printer-settings')
  // The helpers look elements up at once, without waiting, so the rows have to be there first.
  await screen.findByRole('table')
  const press = (name: string) => user.click(screen.getByRole('button', { name }))
  // Rows repeat the same button names, so the button is searched within the row whose name starts
  // with the printer's. The name goes into the pattern unescaped.
  const pressIn = (printer: string, name: string) =>
    user.click(within(screen.getByRole('row', { name: new RegExp(`^${printer}`) })).getByRole('button', { name }))
  // A function, so that each call reads the list as it is then and not as it was when the screen
  // opened.
  const stored = () => printers(service.demo.restaurant).all
  return { service, user, press, pressIn, stored }
}

test('a printer that was found in the network is added with a press and a page of its own', async () => {
  // The name is empty on purpose: the saved printer must get one made from its address.
  const found = { ip: '10.0.0.5', port: 9101, name: '' }
  const { user, press, stored } = await openPrinters({
    printerDiscover: async () => ({ success: true, printers: [found] }),
  })
  await press('Yeni Yazici')
  // Nothing is filled in yet, so the form has to stop here and ask for the IP address.
  await press('Kaydet')
  expect(screen.getByText('Ag yazicisi icin IP adresi zorunludur')).toBeDefined()
  await press('Agda Yazici Ara')
  await user.click(await screen.findByRole('button', { name: 'Ekle' }))
  const page = screen.getByRole('textbox', { name: /Kod sayfası/ })
  await user.type(page, '2x56')
  await press('Kaydet')
  expect(screen.getByText('Kod sayfası no (ESC t) 0-255 arasında bir tam sayı olmalıdır')).toBeDefined()
  await user.clear(page)
  // Leading zeros are fine, and the value is stored as a number: "007" becomes 7.
  await user.type(page, '007')
  await press('Kaydet')
  await screen.findByText('Yazici basariyla eklendi')
  expect(stored().at(-1)).toMatchObject({
    name: 'Yazici (10.0.0.5)',
    connectionType: 0,
    ipAddress: '10.0.0.5',
    port: 9101,
    characterEncoding: 'cp857',
    escPosCodePage: 7,
  })
})

test('options for this computer are stored only here, and are deleted when the connection type changes', async () => {
  const { user, press, pressIn, stored } = await openPrinters()
  const keys = () => Object.keys(localStorage).filter(key => key.startsWith('printer'))
  await pressIn('Paket Servis', 'Duzenle')
  // The spaces around the value must not be stored; "Kopya 1" is expected below.
  await user.type(await screen.findByRole('textbox', { name: /cihaza ozel/ }), ' Kopya 1 ')
  await user.click(screen.getByRole('checkbox', { name: /Ham ESC\/POS/ }))
  await press('Guncelle')
  await screen.findByText('Yazici basariyla guncellendi')
  const id = stored().at(-1)?.id
  expect(localStorage.getItem(`printerDeviceOverride:${id}`)).toBe('Kopya 1')
  // The device name and the checkbox have an entry each.
  expect(keys()).toHaveLength(2)
  expect(stored().at(-1)).not.toHaveProperty('deviceOverride')

  await pressIn('Paket Servis', 'Duzenle')
  await user.selectOptions(await screen.findByRole('combobox', { name: 'Baglanti Tipi' }), 'Ag Yazicisi')
  await user.type(screen.getByRole('textbox', { name: 'IP Adresi' }), '10.0.0.7')
  await press('Guncelle')
  // The success message of the first save may still be on the screen, so waiting for it would
  // prove nothing. The stored address is polled instead.
  await expect.poll(() => stored().at(-1)?.ipAddress).toBe('10.0.0.7')
  expect(keys()).toEqual([])
})

test('switching or editing a printer keeps a colleague’s changes', async () => {
  const { user, press, pressIn, stored } = await openPrinters()
  const kitchen = stored()[0] ?? {}
  // Plays the colleague: the stored printer changes while the screen still shows the row that it
  // loaded earlier.
  Object.assign(kitchen, { ipAddress: '10.0.0.8' })
  // A copy, so that the expected values stay fixed even if the stored object is changed in place.
  const before = { ...kitchen }
  await pressIn('Mutfak', 'Aktif')
  await screen.findByText('Yazici pasif yapildi')
  // Nothing but isActive may differ. Sending back the whole row from the screen would undo the
  // address 10.0.0.8.
  expect(stored()[0]).toEqual({ ...before, isActive: false })

  Object.assign(kitchen, { ipAddress: '10.0.0.9' })
  await pressIn('Mutfak', 'Duzenle')
  await user.type(await screen.findByRole('textbox', { name: /Yazici Adi/ }), ' 1')
  await press('Guncelle')
  await expect.poll(() => stored()[0]).toMatchObject({ name: 'Mutfak 1', ipAddress: '10.0.0.9', isActive: false })
})

test('a new printer whose answer got lost is added once', async () => {
  const { service, user, press, stored } = await openPrinters()
  const count = stored().length
  await press('Yeni Yazici')
  await user.type(screen.getByRole('textbox', { name: /Yazici Adi/ }), 'Bar')
  await user.type(screen.getByRole('textbox', { name: 'IP Adresi' }), '10.0.0.7')
  service.next.lose('/printer-settings')
  await press('Kaydet')
  await screen.findByRole('alert')
  await press('Kaydet')
  await screen.findByText('Yazici basariyla eklendi')
  // Saved twice, yet only one printer more: the second press must not add another "Bar".
  expect(stored()).toHaveLength(count + 1)
})

const markOfLocalPrint = () => localStorage.getItem('stationPrintLastLocalOkAt')

// Each row holds the case, the host's answer, the expected message and whether a local print is
// recorded. The error "x" must not appear, because the general text is shown when the test does
// not apply.
test.each<[string, PrinterResult, RegExp, boolean]>([
  ['printed', { success: true }, /^Türkçe karakter testi yazdırıldı/, true],
  ['perhaps printed', { success: false, timedOut: true }, /^Yanit alinamadi/, false],
  ['of no use', { success: false, notApplicable: true, error: 'x' }, /^Bu yazıcı işletim sistemi/, false],
  ['refused', { success: false, error: 'Port yasak' }, /^Port yasak$/, false],
])('a test that the host finds %s', async (_, result, text, isLocalPrint) => {
  // An agent address is set as well, to show that the host's answer settles the test even when it
  // is a failure.
  setPrintAgentUrl('http://127.0.0.1:9632')
  const { pressIn } = await openPrinters({ printerCharsetTest: async () => result })
  await pressIn('Mutfak', 'Türkçe Karakter Testi')
  await screen.findByText(text)
  expect(markOfLocalPrint() !== null).toBe(isLocalPrint)
})

test('without a host the print agent prints the test, and an outdated agent is recognised', async () => {
  const agent = new PrintAgent()
  vi.stubGlobal('fetch', (url: string, init: RequestInit) => agent.handle(new Request(url, init)))
  setPrintAgentUrl('http://127.0.0.1:9632')
  const { pressIn } = await openPrinters()
  // This answer lacks charsetTest. It therefore marks the agent as outdated in the character set
  // test, but is a full success for the plain test further down.
  agent.answer = () => Response.json({ success: true })
  await pressIn('Mutfak', 'Türkçe Karakter Testi')
  await screen.findByText(/^Print Agent eski sürüm/)
  expect(markOfLocalPrint()).toBeNull()
  await pressIn('Mutfak', 'Test Yazdir')
  await screen.findByText('Test sayfasi yazdirildi!')
  // The jobs in order of printing: the character set test names its encoding, the plain test sends
  // none.
  expect(agent.jobs.map(({ characterEncoding }) => characterEncoding)).toEqual(['cp857', undefined])
})

test('without host and print agent, the server tests network printers only', async () => {
  const { pressIn } = await openPrinters()
  await pressIn('Mutfak', 'Test Yazdir')
  await screen.findByText('Yazıcıya sunucudan ulaşılamadı.')
  // This printer is not in the network, so the message comes from the route choice itself, without
  // asking the server.
  await pressIn('Paket Servis', 'Test Yazdir')
  await screen.findByText(/^USB yazici testi icin/)
})
