/*
 * Issues and checks HMAC-SHA256 tokens in JWT form, where both directions sign the same
 * `head.payload` text with the caller's secret.
 */
import { createHmac, timingSafeEqual } from 'node:crypto'
import { isRecord } from '@bridge/foreignData'

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url')
const sign = (text: string, secret: string) => createHmac('sha256', secret).update(text).digest()

/**
 * Adds no expiry itself: `claims` must bring `exp`, or `readToken` returns undefined.
 */
export function createToken(claims: object, secret: string) {
  const text = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode(claims)}`
  return `${text}.${sign(text, secret).toString('base64url')}`
}

/** The claims of a token that was signed here and is still valid. */
export function readToken(token: string, secret: string): Record<string, unknown> | undefined {
  const [head, payload, signature, ...rest] = token.split('.')
  if (!head || !payload || !signature || rest.length > 0) return
  const expected = sign(`${head}.${payload}`, secret)
  const given = Buffer.from(signature, 'base64url')
  // `timingSafeEqual` throws on buffers of different lengths, so the lengths are compared first.
  if (given.length !== expected.length || !timingSafeEqual(given, expected)) return
  const claims: unknown = JSON.parse(Buffer.from(payload, 'base64url').toString())
  // `exp` is in seconds: 1000 becomes 1,000,000 ms. A missing one gives NaN, which fails the
  // comparison.
  if (isRecord(claims) && Number(claims.exp) * 1000 > Date.now()) return claims
}
