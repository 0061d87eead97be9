/*
 * Compares the encoder and decoder for the register protocol with byte sequences written out in
 * hex. Requests, fields, amounts and lengths are checked one way, and responses the other way with
 * frame adding the check byte. A last test feeds the decoder random bytes, where it may fail only
 * with a HuginProtocolError.
 */
import { expect, test } from 'vitest'
import { createRandom } from '../../testRandom'
import {
  addLength,
  convertDecimalToBcd,
  convertIntToBcd,
  decodeResponse,
  encodePayment,
  encodeRequest,
  encodeSaleItem,
  encodeStartReceipt,
  HuginCommand,
  HuginProtocolError,
  readLength,
} from './huginGmp3'

const hex = (bytes: Iterable<number>) =>
  Array.from(bytes, byte => byte.toString(16).padStart(2, '0').toUpperCase()).join(' ')
const bytes = (text: string) => Uint8Array.from(text.split(' '), pair => Number.parseInt(pair, 16))
/** Appends the check byte that belongs to the content. */
const frame = (text: string) => {
  // The check byte is the XOR of the bytes before it.
  const content = bytes(text)
  return Uint8Array.from([...content, content.reduce((check, byte) => check ^ byte, 0)])
}
const SERIAL = '54 58 30 30 30 30 30 30 30 30 30 31'

test('a request carries terminal, type, sequence, time and command, and ends with the maker’s checksum', () => {
  const request = {
    terminalNo: '12345678',
    sequence: 1,
    command: HuginCommand.STATUS,
    now: new Date(2024, 2, 5, 14, 7, 9),
  }
  // The checksum function returns the length it was given, which shows what it covers. The result
  // ends in 00 2A, so it got 42 bytes. With the two checksum bytes that makes 44, the 00 2C at the
  // front. The terminal number is filled up with spaces on the left to 12 bytes, and month 2 is
  // March, hence 03.
  expect(hex(encodeRequest({ ...request, crc16: envelope => envelope.length }))).toBe(
    '00 2C 20 20 20 20 31 32 33 34 35 36 37 38 FF 8B 21 1A DF 82 08 03 00 00 01 DF 82 09 03 24 03 05 DF 82 0A 03 14 07 09 DF F0 21 01 81 00 2A',
  )
  expect(() => encodeRequest(request)).toThrow(expect.objectContaining({ code: 'CRC_PENDING' }))
  const tooLong = { ...request, data: new Uint8Array(65_500), crc16: () => 0 }
  // With the envelope around them, 65,500 data bytes exceed 65,535, the most that the two length
  // bytes at the front can tell.
  expect(() => encodeRequest(tooLong)).toThrow(expect.objectContaining({ code: 'ENCODE' }))
})

// Quantities have three decimals and prices two, so 2 becomes 20 00 and 7.5 becomes 07 50. The
// Turkish letters take one byte each, and the lira sign, which has none, becomes 3F, a question
// mark.
test.each([
  [encodeStartReceipt(), 'DF F0 09 01 00'],
  [
    encodeSaleItem({ dept: 1, name: 'Su', quantity: 2, unitPrice: 7.5 }),
    'DF F0 01 01 01 DF F0 18 02 53 75 DF F0 03 02 20 00 DF F0 04 02 07 50',
  ],
  [
    encodeSaleItem({ dept: 12, name: 'Işık₺', quantity: 0.45, unitPrice: 19.99 }),
    'DF F0 01 01 12 DF F0 18 05 49 FE FD 6B 3F DF F0 03 02 04 50 DF F0 04 02 19 99',
  ],
  [encodePayment({ paymentType: 0, amount: 15 }), 'DF F0 05 01 00 DF F0 04 02 15 00'],
])('fields %#', (field, expected) => expect(hex(field)).toBe(expected))

// Surplus decimals are cut off, so 1.999 gives 01 99 and not 02 00. Yet 0.29 must stay 29,
// although 0.29 * 100 is slightly below 29 in floating point.
test.each([
  [19.99, 2, '19 99'],
  [0.29, 2, '29'],
  [1.999, 2, '01 99'],
  [1234.567, 2, '12 34 56'],
  [100, 2, '01 00 00'],
  [0, 2, '00'],
])('%d with %d decimals', (value, decimals, expected) =>
  expect(hex(convertDecimalToBcd(value, decimals))).toBe(expected),
)

// 42,949,672.96 is 4,294,967,296 in hundredths, one more than 32 bits can hold.
test.each([-0.01, Number.NaN, 42_949_672.96, Number.POSITIVE_INFINITY])('%d is no amount', value =>
  expect(() => convertDecimalToBcd(value, 2)).toThrow(`convertDecimalToBcd: geçersiz değer ${value}`),
)

test('whole numbers fill their bytes and lose what does not fit', () => {
  // Three bytes hold six digits, so 1,234,567 keeps its last six and loses the leading 1 without
  // an error.
  expect([hex(convertIntToBcd(7, 3)), hex(convertIntToBcd(1_234_567, 3))]).toEqual(['00 00 07', '23 45 67'])
  for (const value of [-1, 1.5]) expect(() => convertIntToBcd(value, 3)).toThrow(HuginProtocolError)
})

// Up to 127 the length is its own byte. Above that, 81 announces one length byte and 82 announces
// two.
test.each([
  [127, '7F'],
  [128, '81 80'],
  [256, '82 01 00'],
  [65_535, '82 FF FF'],
])('a length of %d', (length, expected) => {
  expect(hex(addLength(length))).toBe(expected)
  expect(readLength(bytes(expected), 0).length).toBe(length)
})

test('a response tells sequence, fault and state', () => {
  // The fault is a plain byte, so 12 in hex is 18. The state is read as decimal digits, so 10
  // stays 10 and doesn't become 16.
  expect(
    decodeResponse(frame(`${SERIAL} FF 8F 21 11 DF 82 08 03 00 00 01 DF F0 22 01 12 DF F0 23 01 10`)),
  ).toMatchObject({
    fiscalId: 'TX0000000001',
    messageType: 0xff8f21,
    sequence: 1,
    errorCode: 18,
    state: 10,
  })
  // The last field's length goes beyond the end of the data.
  const damaged = decodeResponse(frame(`${SERIAL} FF 8F 21 0A DF F0 22 01 05 DF F0 23 09 01`))
  expect(damaged).toMatchObject({ errorCode: 5 })
  // The damaged field is left out, while the fault that was read before it is kept.
  expect(damaged).not.toHaveProperty('state')
})

// The first response ends after the serial number. The second has 00 where its check byte would be
// 5C. In the third, 82 announces two length bytes that don't follow.
test.each([
  ['DECODE', bytes(SERIAL)],
  ['LRC_MISMATCH', bytes(`${SERIAL} FF 8F 21 00 00`)],
  ['BOUNDS', frame(`${SERIAL} FF 8F 21 82`)],
])('%s', (code, response) => expect(() => decodeResponse(response)).toThrow(expect.objectContaining({ code })))

test('random bytes give a record or the protocol’s own error', () => {
  const random = createRandom(7)
  // Bytes that begin a tag or a length. Purely random bytes would rarely form one.
  const common = [0xdf, 0xf0, 0x82, 0x08, 0x22, 0x23, 0x81, 0x82, 0, 1, 3]
  const outcomes = { read: 0, refused: 0 }
  for (let round = 0; round < 100_000; round++) {
    // Index 11 and above lie outside the list, so about half of the bytes come from it and the
    // others are fully random.
    const content = Uint8Array.from({ length: random(48) }, () => common[random(22)] ?? random(256))
    // About one response in eight goes without its check byte. The others carry the right one, so
    // that they get past that check and reach the code behind it.
    const response = random(8) ? Uint8Array.from([...content, content.reduce((a, b) => a ^ b, 0)]) : content
    try {
      decodeResponse(response)
      outcomes.read++
    } catch (error) {
      if (!(error instanceof HuginProtocolError)) throw error
      outcomes.refused++
    }
  }
  // Without this, the loop could pass although nearly all responses ended the same way.
  expect(Math.min(outcomes.read, outcomes.refused)).toBeGreaterThan(10_000)
})
