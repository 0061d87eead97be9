import { expect, test } from 'vitest'
import { validateConfigShape, validateNetworkEndpoint, validateSerialPort } from './security'

const error = (result: ReturnType<typeof validateSerialPort>) => (result.ok ? undefined : result.error)
/** Undefined when no refusal is expected. */
const refusalWith = (reason: string | undefined) => reason && expect.stringMatching(`^${reason}`)

test.each(['192.168.1.100', ' 127.0.0.1 ', '10.0.0.5', '::1', 'fec0::1', '::ffff:10.0.0.5'])(
  '%s may be a register',
  address => expect(validateNetworkEndpoint(address, 4000)).toEqual({ ok: true }),
)

test.each([
  ['İzin verilmeyen IP aralığı', '169.254.169.254', '::ffff:169.254.169.254', '::ffff:a9fe:a9fe', '::169.254.1.1'],
  ['İzin verilmeyen IP aralığı', '64:ff9b::a9fe:a9fe', '::ffff:a9fe:a9fe%eth0', 'fe80::1', 'febf::1', 'fe80::1%eth0'],
  ['İzin verilmeyen IP aralığı', '0.0.0.0', '0.1.2.3', '::', '224.0.0.1', '240.0.0.1', '255.255.255.255', 'ff02::1'],
  ['Geçerli bir IP adresi değil', 'kasa.local', '[::1]', '192.168.001.100', '0x7f.1', '2130706433'],
  ['IP adresi tanımlı değil', '', '  '],
])('%s: %s, %s …', (reason, ...addresses) => {
  for (const address of addresses) expect(error(validateNetworkEndpoint(address, 4000)), address).toContain(reason)
})

test.each<[reason: string | undefined, ...ports: number[]]>([
  [undefined, 1024, 4000, 9100, 65535],
  ['Geçersiz port', 0, -1, 65536, 4000.5, Number.NaN],
  ['İzin verilmeyen port', 80, 1023, 3306, 27017],
])('%s: port %s, %s …', (reason, ...ports) => {
  for (const port of ports) {
    expect(error(validateNetworkEndpoint('10.0.0.5', port)), String(port)).toEqual(refusalWith(reason))
  }
})

test.each<[reason: string | undefined, ...names: string[]]>([
  [undefined, ' COM3 ', 'com12', '/dev/ttyUSB0'],
  ['Geçersiz seri port adı', 'COM1234', 'COM3;x', 'CO M3', '/dev/../etc', '/dev/'],
  ['Seri port tanımlı değil.', ' '],
])('%s: %s', (reason, ...names) => {
  for (const name of names) expect(error(validateSerialPort(name)), name).toEqual(refusalWith(reason))
})

test.each([
  [null, 'Geçersiz cihaz konfigürasyonu.'],
  [[], 'Marka belirtilmedi.'],
  [{ brand: ' ', connectionType: 0 }, 'Marka belirtilmedi.'],
  [{ brand: 'pax', connectionType: 1.5 }, 'Geçersiz bağlantı tipi.'],
  [{ brand: 'pax', connectionType: 9 }, undefined],
])('%j as a configuration', (config, reason) => expect(error(validateConfigShape(config))).toBe(reason))
