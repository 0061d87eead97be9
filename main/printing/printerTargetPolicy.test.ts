/*
 * Checks which addresses and ports may be used as printers, with a fixed table of names instead of
 * real DNS. Most cases run through one table that expects either the exact address to connect to
 * or the kind of refusal. The others cover the check without a resolver, the size limit of raw
 * payloads, and the agreement of the IPv6 parser with Node's own.
 */
import { isIPv6 } from 'node:net'
import { expect, test } from 'vitest'
import { parseIpv6 } from '../ipAddress'
import { createRandom } from '../testRandom'
import { checkPrinterTargetNoResolver, isRawPayloadTooLarge, resolvePrinterTarget } from './printerTargetPolicy'

const NAMES: Record<string, string[]> = {
  'mutfak.local': ['fe80::1', '192.168.1.7'],
  'kasa.': ['2001:db8::5', '192.168.001.007'],
  uzak: ['8.8.8.8', '192.168.1.7'],
  'sunucu.com': ['8.8.8.8'],
  tuzak: ['192.168.1.7', '169.254.169.254'],
  gizli: ['192.168.1.7', '::ffff:a9fe:a9fe'],
  bolgesiz: ['fe80::1'],
  bozuk: ['010.0.0.1', 'printer'],
  bos: [],
}

const lookup = async (host: string) => {
  const addresses = NAMES[host]
  // An unknown name fails like a real lookup, while bos succeeds with no addresses; both must end
  // in the DNS error.
  if (!addresses) throw new Error('ENOTFOUND')
  return addresses.map(address => ({ address }))
}

/** The address to connect to, or the refusal's text: GUVENLIK marks a refusal for safety, AYAR a wrong setting. */
async function verdict(host: unknown, port: unknown) {
  const target = await resolvePrinterTarget(host, port, lookup)
  return target.ok ? target.address : `${target.policyBlocked ? 'GUVENLIK' : 'AYAR'}: ${target.error}`
}

const ADDRESS = /^GUVENLIK: .*bu adres yazici hedefi olamaz/
const LAN_ONLY = /^GUVENLIK: .*23 numarali port/
const DENIED_PORT = /^GUVENLIK: .*bu port bir sunucu/
const AMBIGUOUS = /^AYAR: .*basinda sifir/
const INVALID_HOST = /^AYAR: Gecersiz yazici adresi/
const INVALID_PORT = /^AYAR: Gecersiz yazici portu/
const MISSING = /^AYAR: Ag yazicisi icin IP adresi tanimli degil/
const DNS = /^AYAR: Yazici adi cozulemedi/

// A part with leading zeros passes only if it means the same in octal: 005 is 5 either way, but
// 050 could be 50 or 40. The rows with port 23 separate local addresses from public ones.
test.each<[host: unknown, port: unknown, expected: string | RegExp]>([
  [' 192.168.1.50 ', 9100, '192.168.1.50'],
  ['192.168.001.005', 9100, '192.168.1.5'],
  ['192.168.1.050', 9100, AMBIGUOUS],
  ['010.0.0.1', 9100, AMBIGUOUS],
  ['8.8.8.8', 9100, '8.8.8.8'],
  ['8.8.8.8', 23, LAN_ONLY],
  ['100.64.0.1', 23, '100.64.0.1'],
  ['169.254.10.20', 23, '169.254.10.20'],
  ...[
    '169.254.169.254',
    '169.254.170.2',
    '100.100.100.200',
    '0.1.2.3',
    '224.0.0.1',
    '255.255.255.255',
    '::',
    '::2',
    'ff02::1',
    'fd00:ec2::254',
    '::ffff:169.254.169.254',
    '::FFFF:A9FE:A9FE',
    '0:0:0:0:0:ffff:a9fe:a9fe',
    '::ffff:0:169.254.169.254',
    '[64:ff9b::a9fe:a9fe]',
    '64:ff9b:1::1',
    '2002:a9fe:a9fe::1',
  ].map((host): [string, number, RegExp] => [host, 9100, ADDRESS]),
  ['64:ff9b::10.0.0.1', 9100, '64:ff9b::10.0.0.1'],
  ['64:ff9b::10.0.0.1', 23, LAN_ONLY],
  ['2002:c0a8:0101::1', 23, LAN_ONLY],
  ['::ffff:0:127.0.0.1', 23, '::ffff:0:127.0.0.1'],
  ['::10.0.0.1', 23, '::10.0.0.1'],
  ['fd12::1', 23, 'fd12::1'],
  ['[::1]', 9100, '::1'],
  ['fec0::1', 9100, 'fec0::1'],
  ['fe80::1', 9100, /^AYAR: IPv6 link-local/],
  ['fe80::1%eth0', 9100, INVALID_HOST],
  ...['127.1', '0x7f.1', '0xa9fea9fe', '0x', 'printer.5', '2130706433', '-a.lan', 'a..lan', 'a b', 'http://a'].map(
    (host): [string, number, RegExp] => [host, 9100, INVALID_HOST],
  ),
  ['', 22, DENIED_PORT],
  ['192.168.1.50', 6379, DENIED_PORT],
  ['192.168.1.50', 515, '192.168.1.50'],
  ...[0, 70_000, 9100.5, '9100', undefined].map((port): [string, unknown, RegExp] => ['10.0.0.1', port, INVALID_PORT]),
  ['  ', 9100, MISSING],
  [{ host: '10.0.0.1' }, 9100, MISSING],
  ['mutfak.local', 9100, '192.168.1.7'],
  ['kasa.', 9100, '192.168.1.7'],
  ['uzak', 23, '192.168.1.7'],
  ['sunucu.com', 23, LAN_ONLY],
  ['tuzak', 9100, ADDRESS],
  ['gizli', 9100, ADDRESS],
  ['bolgesiz', 9100, /^AYAR: Yazici adi kullanilabilir/],
  ['bozuk', 9100, /^AYAR: Yazici adi kullanilabilir/],
  ['bos', 9100, DNS],
  ['0xprinter', 9100, DNS],
])('%j on port %j', async (host, port, expected) => {
  expect(await verdict(host, port)).toEqual(typeof expected === 'string' ? expected : expect.stringMatching(expected))
})

// Without a resolver, port 23 depends on the name alone: one without dots or with a local ending
// passes, and sunucu.com doesn't. A length given as the text '10' is refused as too large, because
// it is no number.
test.each<[host: string, port: number, byteLength: unknown, expected: object]>([
  ['mutfak', 23, 10, { ok: true, address: 'mutfak' }],
  ['Mutfak.LAN.', 23, 10, { ok: true, address: 'Mutfak.LAN' }],
  ['sunucu.com', 23, 10, { policyBlocked: true }],
  ['sunucu.com', 9100, 10, { ok: true }],
  ['169.254.169.254', 9100, 10, { policyBlocked: true }],
  ['mutfak', 9100, '10', { policyBlocked: true, error: expect.stringContaining('cok buyuk') }],
])('without a resolver: %s on port %d', (host, port, byteLength, expected) => {
  expect(checkPrinterTargetNoResolver(host, port, byteLength)).toMatchObject(expected)
})

test('a raw payload is measured before it is decoded', () => {
  const limit = 2 * 1024 * 1024
  expect(isRawPayloadTooLarge('a'.repeat(limit), false)).toBe(false)
  expect(isRawPayloadTooLarge('a'.repeat(limit + 1), false)).toBe(true)
  // 2,796,203 characters make 2,097,152 whole bytes, exactly the limit; one more character makes
  // 2,097,153.
  expect(isRawPayloadTooLarge('a'.repeat(2_796_203), true)).toBe(false)
  expect(isRawPayloadTooLarge('a'.repeat(2_796_204), true)).toBe(true)
})

test('IPv6 texts are read exactly when the platform reads them', () => {
  const random = createRandom(1)
  // Empty groups are listed twice so that "::" comes up often; 12345 and g are never valid.
  const groups = ['', '', '1', '0', 'ff9b', 'A9FE', '1', '0', '1.2.3.4', '12345', 'g']
  const texts = Array.from({ length: 20_000 }, () =>
    Array.from({ length: 1 + random(10) }, () => groups[random(groups.length)]).join(':'),
  )
  // Makes sure that enough texts are valid, since a comparison of nothing but invalid ones would
  // prove little.
  expect(texts.filter(isIPv6).length).toBeGreaterThan(500)
  // Keeps the texts on which the two disagree, so a failure shows them.
  expect(texts.filter(text => isIPv6(text) !== (parseIpv6(text) !== undefined))).toEqual([])
})
