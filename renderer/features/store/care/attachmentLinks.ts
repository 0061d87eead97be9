import { CLOUD_SERVER_HOST } from '@/services/connection'
import { EXTRA_ATTACHMENT_HOSTS, FILE_STORAGE_HOST } from '@/utils/build'

const MAX_LENGTH = 500
/** No user info, and no query without a path: both can make an address look like that of another site. */
const WEB_ADDRESS = /^https:\/\/([a-z0-9.-]+)(?::(\d+))?(\/.*)?$/i
// biome-ignore lint/suspicious/noControlCharactersInRegex: these are what must not be in it
const UNSAFE_CHARACTERS = /[\\\u0000-\u0020\u007f]/

const cleanHost = (host: string) => host.trim().toLowerCase()

/** An allowed host is a whole name, or its end when it begins with a dot. */
function isAllowed(host: string, allowedHosts: readonly string[]) {
  const name = cleanHost(host)
  return allowedHosts.map(cleanHost).some(entry => (entry.startsWith('.') ? name.endsWith(entry) : entry === name))
}

/** The address of a shopper's file. Undefined if it isn't safe to open. */
export function safeAttachmentUrl(address: string | null | undefined, allowedHosts: readonly string[]) {
  const url = address?.trim() ?? ''
  if (url.length > MAX_LENGTH || UNSAFE_CHARACTERS.test(url)) return
  const [, host = '', port] = WEB_ADDRESS.exec(url) ?? []
  return host && Number(port ?? 443) !== 0 && isAllowed(host, allowedHosts) ? url : undefined
}

const hostOf = (entry: string) =>
  entry.includes('://') ? (URL.parse(`https://${entry.split('://')[1]}`)?.hostname ?? '') : cleanHost(entry)

/** Reads the hosts in a build's setting: names or addresses, separated by commas or white space. */
export const parseHosts = (setting: string) =>
  setting
    .split(/[,\s]+/)
    .map(hostOf)
    .filter(Boolean)

const OWN_HOSTS = [FILE_STORAGE_HOST, ...parseHosts(EXTRA_ATTACHMENT_HOSTS), CLOUD_SERVER_HOST]

/** The server's list counts alone, even if it is empty. Without one, the build's own list is used. */
export const allowedAttachmentHosts = (answer: unknown): readonly string[] =>
  Array.isArray(answer)
    ? answer
        .filter(host => typeof host === 'string')
        .map(cleanHost)
        .filter(Boolean)
    : OWN_HOSTS
