import { lstatSync, readFileSync } from 'node:fs'
import { type IncomingMessage, request as openRequest } from 'node:http'
import { homedir } from 'node:os'
import { join } from 'node:path'
import { parseJson } from '@bridge/foreignData'
import { readReply } from '../transport/readReply'
import {
  SIDECAR_DEFAULT_PORT,
  SIDECAR_HOST,
  type SidecarBrand,
  type SidecarCancelRequest,
  type SidecarSaleRequest,
} from './contract'

export interface SidecarClientOptions {
  port?: number
  /** Longest silence, not the longest duration of a call. */
  timeoutMs?: number
  tokenFilePath?: string
}

export type SidecarCallResult =
  /** `error`: the answer can't be read. */
  | { kind: 'answered'; httpStatus: number; body: unknown; error?: string }
  /** The request never reached the sidecar. */
  | { kind: 'notSent'; error: string }
  /** The sidecar got the request, but it isn't known whether it carried it out. */
  | { kind: 'unanswered'; error: string }

interface Call {
  path: string
  /** With a body the request is a POST. */
  body?: object
  isPublic?: boolean
}

export class SidecarClient {
  readonly #port: number
  readonly #timeoutMs: number
  readonly #tokenFilePath: string

  constructor({
    port = SIDECAR_DEFAULT_PORT,
    timeoutMs = 8000,
    tokenFilePath = defaultTokenPath(),
  }: SidecarClientOptions = {}) {
    this.#port = port
    this.#timeoutMs = timeoutMs
    this.#tokenFilePath = tokenFilePath
  }

  health() {
    return this.#request({ path: '/health', isPublic: true })
  }

  status(brand: SidecarBrand) {
    return this.#request({ path: `/status?brand=${brand}` })
  }

  sale(body: SidecarSaleRequest) {
    return this.#request({ path: '/sale', body })
  }

  cancel(body: SidecarCancelRequest) {
    return this.#request({ path: '/cancel', body })
  }

  async #request({ path, body, isPublic = false }: Call): Promise<SidecarCallResult> {
    const token = isPublic ? undefined : readToken(this.#tokenFilePath)
    if (!isPublic && !token)
      return { kind: 'notSent', error: 'Hugin sidecar token dosyası bulunamadı (servis kurulu/çalışıyor değil).' }
    const content = body && Buffer.from(JSON.stringify(body))
    let isConnected = false
    let isSilent = false
    try {
      // Throws at once when the token holds characters that a header can't carry.
      const request = openRequest({
        host: SIDECAR_HOST,
        port: this.#port,
        path,
        method: content ? 'POST' : 'GET',
        headers: {
          Accept: 'application/json',
          ...(token && { Authorization: `Bearer ${token}` }),
          ...(content && { 'Content-Type': 'application/json', 'Content-Length': content.length }),
        },
        timeout: this.#timeoutMs,
        agent: false,
      })
      request.once('socket', socket => {
        socket.once('connect', () => {
          isConnected = true
        })
      })
      request.once('timeout', () => {
        isSilent = true
        request.destroy()
      })
      const response = await new Promise<IncomingMessage>((resolve, reject) => {
        request.on('response', resolve).on('error', reject).end(content)
      })
      const reply = await readReply(response)
      if (!reply) return { kind: 'unanswered', error: 'Sidecar yanıtı çok uzun.' }
      const body = parseJson(reply.toString())
      const error = reply.length > 0 && body === undefined ? 'Sidecar yanıtı JSON olarak çözümlenemedi.' : undefined
      return { kind: 'answered', httpStatus: response.statusCode ?? 0, body, error }
    } catch (fault) {
      const error = isSilent
        ? 'Sidecar zaman aşımı (yanıt vermedi).'
        : `Sidecar'a ulaşılamadı: ${fault instanceof Error ? fault.message : fault}`
      return { kind: isConnected ? 'unanswered' : 'notSent', error }
    }
  }
}

/** Where the sidecar leaves its token for the programs of the same user. */
function defaultTokenPath() {
  const folder =
    process.platform === 'win32' ? (process.env.LOCALAPPDATA ?? join(homedir(), 'AppData', 'Local')) : homedir()
  return join(folder, 'Veltiro', 'hugin-sidecar.token')
}

/** Each token file is read only once: a new token takes effect after a restart of the program. */
const tokenCache = new Map<string, string | undefined>()

function readToken(path: string) {
  if (!tokenCache.has(path)) tokenCache.set(path, readTokenFile(path))
  return tokenCache.get(path)
}

function readTokenFile(path: string) {
  try {
    if (!lstatSync(path).isSymbolicLink()) return readFileSync(path, 'utf8').trim()
    console.warn('[sidecarClient] Token dosyası symlink; güvenlik nedeniyle reddedildi:', path)
  } catch {
    // No sidecar on this computer.
  }
}
