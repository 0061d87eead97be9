/** Reads IP literals for the rules that decide where the host may connect. Nothing here resolves names. */

interface IpAddress {
  bits: 32 | 128
  value: bigint
}

/** Four decimal parts of one to three digits. */
export function parseIpv4(text: string): IpAddress | undefined {
  if (!/^\d{1,3}(\.\d{1,3}){3}$/.test(text)) return
  const octets = text.split('.').map(Number)
  if (octets.some(octet => octet > 255)) return
  return { bits: 32, value: octets.reduce((value, octet) => value * 256n + BigInt(octet), 0n) }
}

/** Some operating systems read a part like 010 as octal, so the text could mean two different addresses. */
export const hasOctalPart = (ipv4: string) => ipv4.split('.').some(part => part.startsWith('0') && Number(part) >= 8)

/** Any textual form, in brackets or not; no zone. */
export function parseIpv6(text: string): IpAddress | undefined {
  // Longer than any address: not worth reading.
  if (text.length > 64) return
  const hexadecimal = withoutBrackets(text).replace(/[^:]*\.[^:]*$/, groupsOfIpv4)
  const halves = hexadecimal.split('::').map(half => (half === '' ? [] : half.split(':')))
  const groups = halves.flat()
  const fits = halves.length === 1 ? groups.length === 8 : halves.length === 2 && groups.length <= 7
  if (!fits || !groups.every(group => /^[\da-f]{1,4}$/i.test(group))) return
  const [start = [], end = []] = halves
  const all = [...start, ...Array<string>(8 - groups.length).fill('0'), ...end]
  return { bits: 128, value: BigInt(`0x${all.map(group => group.padStart(4, '0')).join('')}`) }
}

/**
 * Converts the dotted end of an IPv6 address into two ordinary groups. Text that is no IPv4 address comes back
 * unchanged and then fits no group.
 */
function groupsOfIpv4(dotted: string) {
  const address = hasOctalPart(dotted) ? undefined : parseIpv4(dotted)
  return address ? `${(address.value >> 16n).toString(16)}:${(address.value & 0xffffn).toString(16)}` : dotted
}

export const withoutBrackets = (text: string) => /^\[(.*)\]$/.exec(text)?.[1] ?? text

/** True when the address lies in one of the subnets, each written like 10.0.0.0/8 or fc00::/7. */
export const isInSubnet = ({ bits, value }: IpAddress, ...subnets: string[]) =>
  subnets.some(subnet => {
    const [base = '', prefix] = subnet.split('/')
    const network = parseIpv4(base) ?? parseIpv6(base)
    const hostBits = BigInt(bits - Number(prefix))
    return network?.bits === bits && network.value >> hostBits === value >> hostBits
  })

/**
 * The IPv4 address that an IPv6 address carries. "direct": the same peer written another way. "translated": a peer
 * beyond a gateway.
 */
export function embeddedIpv4(address: IpAddress): { address: IpAddress; kind: 'direct' | 'translated' } | undefined {
  const ipv4 = (shift: bigint): IpAddress => ({ bits: 32, value: (address.value >> shift) & 0xffffffffn })
  if (isInSubnet(address, '::/127')) return
  if (isInSubnet(address, '::ffff:0:0/96', '::ffff:0:0:0/96', '::/96')) return { address: ipv4(0n), kind: 'direct' }
  if (isInSubnet(address, '64:ff9b::/96')) return { address: ipv4(0n), kind: 'translated' }
  if (isInSubnet(address, '2002::/16')) return { address: ipv4(80n), kind: 'translated' }
}
