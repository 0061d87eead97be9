import { POLICY_BLOCKED_PREFIX } from '@bridge/printing'
import { INFRASTRUCTURE_PORTS } from '../infrastructurePorts'
import { embeddedIpv4, hasOctalPart, isInSubnet, parseIpv4, parseIpv6, withoutBrackets } from '../ipAddress'

/**
 * Decides whether an address and port may be a printer. Both come from records that staff can edit: unchecked, they
 * would let anyone push bytes from this computer into databases, remote administration or cloud metadata.
 */

/** Services that a printer never is, by port. */
const DENIED_PRINTER_PORTS: ReadonlySet<number> = new Set([
  21, // FTP
  22, // SSH
  25, // SMTP
  53, // DNS
  110, // POP3
  135, // Microsoft RPC
  139, // NetBIOS
  143, // IMAP
  389, // LDAP
  445, // SMB
  ...INFRASTRUCTURE_PORTS,
])

/** Serial printers behind a network converter use port 23, but so does Telnet: allowed in the local network only. */
const LAN_ONLY_PRINTER_PORTS: ReadonlySet<number> = new Set([23])

export const MAX_NETWORK_PRINT_BYTES = 2 * 1024 * 1024

/** The first match decides. An address that matches none is public. */
const ADDRESS_CLASSES = [
  ['metadata', '169.254.169.254/32', '169.254.170.2/32', '100.100.100.200/32', 'fd00:ec2::254/128'],
  ['unspecified', '0.0.0.0/8', '::/128'],
  ['loopback', '127.0.0.0/8', '::1/128'],
  ['private', '10.0.0.0/8', '172.16.0.0/12', '192.168.0.0/16'],
  ['link-local', '169.254.0.0/16'],
  ['cgnat', '100.64.0.0/10'],
  ['ula', 'fc00::/7'],
  ['link-local-v6', 'fe80::/10'],
  ['multicast', '224.0.0.0/3', 'ff00::/8'],
  // Prefixes that gateways choose for themselves: the position of the real address in them isn't known.
  ['reserved', '64:ff9b::/32'],
] as const

type PrinterAddressClass = (typeof ADDRESS_CLASSES)[number][0] | 'public' | 'invalid'

const LOCAL_CLASSES: readonly PrinterAddressClass[] = ['loopback', 'private', 'ula', 'link-local', 'cgnat']
const PERMITTED_CLASSES: readonly PrinterAddressClass[] = [...LOCAL_CLASSES, 'public']

const LAN_HOSTNAME_SUFFIXES = [
  '.local',
  '.lan',
  '.home',
  '.home.arpa',
  '.internal',
  '.intranet',
  '.corp',
  '.localdomain',
]

/** `policyBlocked`: refused for safety. False: a mistake in the printer's record, an ordinary failure. */
export type PrinterTargetRefusal = { ok: false; error: string; policyBlocked: boolean }
/** Connect to `address`, not to the printer's name: looking it up again could give an address that wasn't checked. */
type PrinterTargetResult = { ok: true; address: string; port: number } | PrinterTargetRefusal

const blocked = (reason: string): PrinterTargetRefusal => ({
  ok: false,
  error: POLICY_BLOCKED_PREFIX + reason,
  policyBlocked: true,
})
const unusable = (error: string): PrinterTargetRefusal => ({ ok: false, error, policyBlocked: false })

export const PAYLOAD_ERROR = blocked('yazdirilacak icerik cok buyuk (en fazla 2MB).')
const PORT_ERROR = blocked(
  'bu port bir sunucu/yonetim servisine ait (ör. 22, 445, 3389, 6379). Yazicinin portunu kontrol edin (genelde 9100).',
)
const LAN_ONLY_PORT_ERROR = blocked('23 numarali port yalnizca yerel ag yazicilarinda kullanilabilir.')
const ADDRESS_ERROR = blocked(
  'bu adres yazici hedefi olamaz (bulut metadata, 0.0.0.0, cok noktaya yayin / ayrilmis ya da bunlari gizleyen IPv6 yazimi).',
)
const INVALID_PORT_ERROR = unusable('Gecersiz yazici portu (1-65535 arasi bir sayi girin, genelde 9100)')
const AMBIGUOUS_IP_ERROR = unusable(
  'Yazici IP adresinde basinda sifir olan bir bolum var (ör. 050). Sifirsiz yazin (ör. 192.168.1.50).',
)
export const MISSING_HOST_ERROR = unusable('Ag yazicisi icin IP adresi tanimli degil')
const INVALID_HOST_ERROR = unusable('Gecersiz yazici adresi (IP adresi ya da yerel ag adi girin)')
const DNS_ERROR = unusable('Yazici adi cozulemedi (DNS)')
const NO_USABLE_ADDRESS_ERROR = unusable('Yazici adi kullanilabilir bir IP adresine cozulemedi (DNS)')
const LINK_LOCAL_V6_ERROR = unusable(
  'IPv6 link-local adres (fe80::) bolge kimligi olmadan kullanilamaz; yazicinin IPv4 adresini ya da adini girin',
)

function classifyPrinterAddress(text: string): PrinterAddressClass {
  const literal = text.trim()
  const address = hasOctalPart(literal) ? undefined : (parseIpv4(literal) ?? parseIpv6(literal))
  if (!address) return 'invalid'
  const embedded = embeddedIpv4(address)
  const judged = embedded?.address ?? address
  const addressClass = ADDRESS_CLASSES.find(([, ...subnets]) => isInSubnet(judged, ...subnets))?.[0] ?? 'public'
  // An address behind a gateway is never in the local network.
  return embedded?.kind === 'translated' && PERMITTED_CLASSES.includes(addressClass) ? 'public' : addressClass
}

const isPort = (port: unknown): port is number =>
  typeof port === 'number' && Number.isInteger(port) && port >= 1 && port <= 65535

const canonicalAddress = (literal: string) =>
  parseIpv4(literal) ? literal.split('.').map(Number).join('.') : withoutBrackets(literal)

const withoutTrailingDot = (host: string) => host.replace(/\.$/, '')

/** Resolvers read 127.1 or 0x7f.1 as addresses: such names would get past the rules for addresses. */
function hasNumericHostLabel(labels: string[]) {
  return labels.some(label => /^0x[\da-f]*$/i.test(label)) || /^\d+$/.test(labels.at(-1) ?? '')
}

function isValidPrinterHostname(host: string) {
  if (host.length > 253 || !/[a-z]/i.test(host)) return false
  const labels = withoutTrailingDot(host).split('.')
  return labels.every(label => /^(?!-)[\w-]{1,63}(?<!-)$/.test(label)) && !hasNumericHostLabel(labels)
}

function looksLikeLanHostname(host: string) {
  const name = withoutTrailingDot(host).toLowerCase()
  return (
    isValidPrinterHostname(host) && (!name.includes('.') || LAN_HOSTNAME_SUFFIXES.some(suffix => name.endsWith(suffix)))
  )
}

type Precheck = { ok: true; host: string; port: number } | PrinterTargetRefusal

/** The port comes first: a denied one is reported even when the address is missing. */
function precheck(host: unknown, port: unknown): Precheck {
  if (!isPort(port)) return INVALID_PORT_ERROR
  if (DENIED_PRINTER_PORTS.has(port)) return PORT_ERROR
  const name = typeof host === 'string' ? host.trim() : ''
  if (!name) return MISSING_HOST_ERROR
  if (parseIpv4(name) && hasOctalPart(name)) return AMBIGUOUS_IP_ERROR
  return { ok: true, host: name, port }
}

/** The verdict on an IP address. Undefined for any other text. */
function checkLiteral(host: string, port: number): PrinterTargetResult | undefined {
  const addressClass = classifyPrinterAddress(host)
  if (addressClass === 'invalid') return
  if (addressClass === 'link-local-v6') return LINK_LOCAL_V6_ERROR
  if (!PERMITTED_CLASSES.includes(addressClass)) return ADDRESS_ERROR
  if (LAN_ONLY_PRINTER_PORTS.has(port) && !LOCAL_CLASSES.includes(addressClass)) return LAN_ONLY_PORT_ERROR
  return { ok: true, address: canonicalAddress(host), port }
}

/** Asks the operating system for all addresses of a name, in its own order. */
export type HostLookup = (host: string) => Promise<{ address: string }[]>

export async function resolvePrinterTarget(
  host: unknown,
  port: unknown,
  lookup: HostLookup,
): Promise<PrinterTargetResult> {
  const target = precheck(host, port)
  if (!target.ok) return target
  const literal = checkLiteral(target.host, target.port)
  if (literal) return literal
  if (!isValidPrinterHostname(target.host)) return INVALID_HOST_ERROR
  const answers = await lookup(target.host).catch(() => [])
  return answers.length > 0 ? chooseAddress(answers, target.port) : DNS_ERROR
}

/** One forbidden address refuses the whole name, which may lead to that address the next time. */
function chooseAddress(answers: { address: string }[], port: number): PrinterTargetResult {
  const judged = answers
    .map(({ address }) => ({ address: address.trim(), addressClass: classifyPrinterAddress(address) }))
    // Local names often have a second address, link-local IPv6, which can't be used without its zone.
    .filter(({ addressClass }) => addressClass !== 'invalid' && addressClass !== 'link-local-v6')
  if (judged.length === 0) return NO_USABLE_ADDRESS_ERROR
  if (judged.some(({ addressClass }) => !PERMITTED_CLASSES.includes(addressClass))) return ADDRESS_ERROR
  const candidates = judged.filter(
    ({ addressClass }) => !LAN_ONLY_PRINTER_PORTS.has(port) || LOCAL_CLASSES.includes(addressClass),
  )
  const chosen = candidates.find(({ address }) => parseIpv4(address)) ?? candidates[0]
  return chosen ? { ok: true, address: canonicalAddress(chosen.address), port } : LAN_ONLY_PORT_ERROR
}

/** For callers that can't look a name up before they connect. */
export function checkPrinterTargetNoResolver(host: unknown, port: unknown, byteLength: unknown): PrinterTargetResult {
  if (!(Number.isFinite(byteLength) && Number(byteLength) <= MAX_NETWORK_PRINT_BYTES)) return PAYLOAD_ERROR
  const target = precheck(host, port)
  if (!target.ok) return target
  const literal = checkLiteral(target.host, target.port)
  if (literal) return literal
  if (!isValidPrinterHostname(target.host)) return INVALID_HOST_ERROR
  if (LAN_ONLY_PRINTER_PORTS.has(target.port) && !looksLikeLanHostname(target.host)) return LAN_ONLY_PORT_ERROR
  return { ok: true, address: withoutTrailingDot(target.host), port: target.port }
}

/** Judged before decoding, so that a huge text is never unpacked in memory. */
export const isRawPayloadTooLarge = (payload: string, isBase64: boolean) =>
  (isBase64 ? Math.floor((payload.length * 3) / 4) : payload.length) > MAX_NETWORK_PRINT_BYTES
