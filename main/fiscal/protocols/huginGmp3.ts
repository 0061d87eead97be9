import { CP1254_HIGH } from '@bridge/escposEncoding'

/**
 * The messages of Hugin registers: an envelope with the terminal's number and a body of fields, each with a tag, a length
 * and a value. A request ends with a CRC-16 that only the maker knows, a response with the XOR of its bytes. Numbers are
 * big-endian.
 */

export const MESSAGE = {
  REQUEST_MSG_ID: 0xff8b21,
  RESPONSE_MSG_ID: 0xff8f21,
  KEY_REQUEST: 0xff8901,
  KEY_RESPONSE: 0xff8d01,
  TRIPLEDES_REQUEST: 0xff8902,
  TRIPLEDES_RESPONSE: 0xff8d02,
} as const

const TAG = {
  TAG_SEQUENCE: 0xdf8208,
  TAG_OP_DATE: 0xdf8209,
  TAG_OP_TIME: 0xdf820a,
  FPU_FISCAL_COMMAND: 0xdff021,
  FT_DEPT: 0xdff001,
  FT_QUANTITY: 0xdff003,
  FT_AMOUNT: 0xdff004,
  FT_PAYMENT_TYPE: 0xdff005,
  FT_DOC_TYPE: 0xdff009,
  FT_NOTE: 0xdff018,
  FT_ERROR: 0xdff022,
  FT_STATE: 0xdff023,
} as const

export const HuginCommand = {
  STATUS: 0x81,
  START_RCPT: 0x21,
  SALE_ITEM: 0x22,
  SUBTOTAL: 0x26,
  PAYMENT: 0x27,
  CLOSE_RCPT: 0x28,
  VOID_RCPT: 0x29,
} as const

/** The device's states, numbered from 1. */
export const HUGIN_STATES = [
  'ST_IDLE',
  'ST_SELLING',
  'ST_SUBTOTAL',
  'ST_PAYMENT',
  'ST_OPEN_SALE',
  'ST_INFO_RCPT',
  'ST_CUSTOM_RCPT',
  'ST_IN_SERVICE',
  'ST_SRV_REQUIRED',
  'ST_LOGIN',
  'ST_NONFISCAL',
  'ST_ON_PWR_RCOVR',
  'ST_INVOICE',
  'ST_CONFIRM_REQUIRED',
] as const

/** Bytes of the terminal's number in a request, and of its serial number in a response. */
const LEN_SERIAL = 12
const LEN_MESSAGE_TYPE = 3
const LEN_DATA_TAG = 3
const MAX_LENGTH = 0xffff

export class HuginProtocolError extends Error {
  override name = 'HuginProtocolError'

  constructor(
    readonly code: 'ENCODE' | 'CRC_PENDING' | 'BOUNDS' | 'DECODE' | 'LRC_MISMATCH',
    message: string,
  ) {
    super(message)
  }
}

type Bytes = ArrayLike<number> & Iterable<number>

/** The shortest big-endian bytes of a number. */
const bytesOf = (value: number): number[] => [...(value > 0xff ? bytesOf(Math.floor(value / 256)) : []), value % 256]

export function addLength(length: number): number[] {
  if (!Number.isInteger(length) || length < 0 || length > MAX_LENGTH)
    throw new HuginProtocolError('ENCODE', `addLength: desteklenmeyen uzunluk ${length}`)
  const bytes = bytesOf(length)
  return length > 127 ? [0x80 + bytes.length, ...bytes] : bytes
}

const tlv = (tag: number, value: Bytes) => [...bytesOf(tag), ...addLength(value.length), ...value]

/** Two decimal digits a byte. */
const bcdBytes = (digits: string) => (digits.match(/../g) ?? []).map(pair => Number.parseInt(pair, 16))

/** Digits that don't fit are cut off at the front: a year becomes its last two digits. */
export function convertIntToBcd(value: number, byteCount: number): number[] {
  if (!Number.isSafeInteger(value) || value < 0)
    throw new HuginProtocolError('ENCODE', `convertIntToBcd: geçersiz değer ${value}`)
  return bcdBytes(
    String(value)
      .padStart(byteCount * 2, '0')
      .slice(-byteCount * 2),
  )
}

/** Further decimals are cut off, never rounded up. */
export function convertDecimalToBcd(value: number, decimals: number): number[] {
  // Rounded to 15 digits first: 19.99 * 100 is a little less than 1999.
  const scaled = Math.trunc(Number((value * 10 ** decimals).toPrecision(15)))
  if (!(value >= 0 && scaled < 2 ** 32))
    throw new HuginProtocolError('ENCODE', `convertDecimalToBcd: geçersiz değer ${value}`)
  const digits = String(scaled)
  return bcdBytes(digits.padStart(digits.length + (digits.length % 2), '0'))
}

const encodeCharacter = (character: string) => {
  const code = character.charCodeAt(0)
  const high = CP1254_HIGH.indexOf(character)
  return code < 0x80 ? code : high < 0 ? 0x3f : 0x80 + high
}
const encodeText = (text: string) => Array.from(text, encodeCharacter)

export const encodeStartReceipt = (docType = 0) => tlv(TAG.FT_DOC_TYPE, convertIntToBcd(docType, 1))

export const encodeSaleItem = (item: { dept: number; name: string; quantity: number; unitPrice: number }) => [
  ...tlv(TAG.FT_DEPT, convertIntToBcd(item.dept, 1)),
  ...tlv(TAG.FT_NOTE, encodeText(item.name)),
  ...tlv(TAG.FT_QUANTITY, convertDecimalToBcd(item.quantity, 3)),
  ...tlv(TAG.FT_AMOUNT, convertDecimalToBcd(item.unitPrice, 2)),
]

export const encodePayment = (payment: { paymentType: number; amount: number }) => [
  ...tlv(TAG.FT_PAYMENT_TYPE, convertIntToBcd(payment.paymentType, 1)),
  ...tlv(TAG.FT_AMOUNT, convertDecimalToBcd(payment.amount, 2)),
]

interface HuginRequest {
  terminalNo: string
  sequence: number
  /** One of `HuginCommand`. */
  command?: number
  /** The fields that belong to the command. */
  data?: Bytes
  messageType?: number
  now?: Date
  /** The maker's checksum, which isn't published. Without it no request can be built: no other algorithm will do. */
  crc16?: (envelope: Uint8Array) => number
}

/** The whole frame, with the two bytes of its length in front. */
export function encodeRequest({
  terminalNo,
  sequence,
  command,
  data = [],
  messageType = MESSAGE.REQUEST_MSG_ID,
  now = new Date(),
  crc16,
}: HuginRequest): Uint8Array {
  if (!crc16)
    throw new HuginProtocolError(
      'CRC_PENDING',
      "Hugin REQUEST zarfı CRC-16 gerektirir; CalculateCRC algoritması açık SDK'da yayınlanmadığı için doğrulanmış bir CRC fonksiyonu sağlanana kadar gerçek istek çerçevesi üretilemez (UYDURMA YOK).",
    )
  const pairs = (...values: number[]) => values.flatMap(value => convertIntToBcd(value, 1))
  const body = [
    ...tlv(TAG.TAG_SEQUENCE, convertIntToBcd(sequence, 3)),
    ...tlv(TAG.TAG_OP_DATE, pairs(now.getFullYear(), now.getMonth() + 1, now.getDate())),
    ...tlv(TAG.TAG_OP_TIME, pairs(now.getHours(), now.getMinutes(), now.getSeconds())),
    ...(command === undefined ? [] : tlv(TAG.FPU_FISCAL_COMMAND, [command & 0xff])),
    ...data,
  ]
  const terminal = terminalNo.slice(0, LEN_SERIAL).padStart(LEN_SERIAL)
  const envelope = Uint8Array.from([
    ...encodeText(terminal),
    ...bytesOf(messageType),
    ...addLength(body.length),
    ...body,
  ])
  const crc = crc16(envelope)
  const size = envelope.length + 2
  if (size > MAX_LENGTH) throw new HuginProtocolError('ENCODE', `addLength: desteklenmeyen uzunluk ${size}`)
  return Uint8Array.from([size >> 8, size & 0xff, ...envelope, (crc >> 8) & 0xff, crc & 0xff])
}

const calculateLrc = (bytes: Uint8Array) => bytes.reduce((check, byte) => check ^ byte, 0)

interface HuginResponse {
  fiscalId: string
  messageType: number
  body: Uint8Array
  sequence?: number
  errorCode?: number
  /** A place in `HUGIN_STATES`, counted from 1. */
  state?: number
}

/** Reads a received frame. The caller must have removed its two length bytes. */
export function decodeResponse(frame: Uint8Array): HuginResponse {
  const header = LEN_SERIAL + LEN_MESSAGE_TYPE
  if (frame.length <= header) throw new HuginProtocolError('DECODE', 'Yanıt çerçevesi çok kısa.')
  const content = frame.subarray(0, -1)
  if (calculateLrc(content) !== frame.at(-1))
    throw new HuginProtocolError('LRC_MISMATCH', 'Yanıt LRC eşleşmedi (veri bozulmuş olabilir).')
  const { length, next } = readLength(frame, header)
  const body = content.subarray(next, next + length)
  return {
    fiscalId: String.fromCharCode(...frame.subarray(0, LEN_SERIAL)),
    messageType: frame.subarray(LEN_SERIAL, header).reduce((type, byte) => type * 256 + byte, 0),
    body,
    ...readFields(body),
  }
}

/** Reads up to the first unreadable field: the body may be damaged or encrypted. Of repeated fields the last counts. */
function readFields(body: Uint8Array) {
  const found: Pick<HuginResponse, 'sequence' | 'errorCode' | 'state'> = {}
  let at = 0
  while (at < body.length) {
    const field = readField(body, at)
    if (!field) break
    const { tag, value, next } = field
    if (tag === TAG.TAG_SEQUENCE) found.sequence = bcdToInt(value)
    if (tag === TAG.FT_STATE) found.state = bcdToInt(value)
    // The only field with a plain byte: the others hold decimal digits.
    if (tag === TAG.FT_ERROR && value.length > 0) found.errorCode = value[0]
    at = next
  }
  return found
}

function readField(body: Uint8Array, offset: number) {
  try {
    const { tag, next: lengthAt } = readTag(body, offset)
    const { length, next: start } = readLength(body, lengthAt)
    const next = start + length
    return next <= body.length ? { tag, value: body.subarray(start, next), next } : undefined
  } catch {
    return undefined
  }
}

function byteAt(bytes: Uint8Array, index: number, failure: string) {
  const byte = bytes[index]
  if (byte === undefined) throw new HuginProtocolError('BOUNDS', failure)
  return byte
}

/** A tag ends with its first byte below 0x7F, or with its third. */
function readTag(bytes: Uint8Array, offset: number) {
  let tag = 0
  let next = offset
  do {
    const failure = `readTag: tag byte'ı buffer sınırının dışında (i=${next}, length=${bytes.length}).`
    tag = tag * 256 + byteAt(bytes, next, failure)
    next++
  } while (tag % 256 >= 0x7f && next < offset + LEN_DATA_TAG)
  return { tag, next }
}

export function readLength(bytes: Uint8Array, offset: number) {
  const place = `(offset=${offset}, length=${bytes.length}).`
  const first = byteAt(bytes, offset, `readLength: uzunluk byte'ı buffer sınırının dışında ${place}`)
  if (first === 0x81)
    return { length: byteAt(bytes, offset + 1, `readLength: 0x81 uzunluk byte'ı eksik ${place}`), next: offset + 2 }
  if (first === 0x82) {
    const low = byteAt(bytes, offset + 2, `readLength: 0x82 iki byte uzunluk eksik ${place}`)
    return { length: (bytes[offset + 1] ?? 0) * 256 + low, next: offset + 3 }
  }
  return { length: first, next: offset + 1 }
}

const bcdToInt = (bytes: Uint8Array) => bytes.reduce((value, byte) => value * 100 + (byte >> 4) * 10 + (byte & 15), 0)
