import { describe, expect, test } from 'vitest'
import {
  normalizeDecimalString,
  parseDecimalInput,
  parseKurusAmount,
  parsePositiveAmount,
  shownAmount,
  typeAmount,
} from './typedAmounts'

test.each([
  ['1.234,56', '1234.56'],
  ['1,234.56', '1234.56'],
  ['12,5', '12.5'],
  ['1.500', '1500'],
  ['1,500', '1.50'],
  ['1.5000', '1.50'],
  ['0.500', '0.50'],
  [1.234, '1.23'],
  ['1.234.567', '1234567'],
  ['1,234,567', '1234567'],
  ['1.23.456', '1.23'],
  ['1234.567.890', '1234.56'],
  ['01.000.000', '1.00'],
  ['12,', '12.'],
  [',5', '0.5'],
  ['1 234,5', '1234.5'],
  ['1\u00A0234,5 ₺', '1234.5'],
  ['-5', '5'],
  ['007', '7'],
  ['abc', ''],
  [null, ''],
])('%s becomes %s', (typed, text) => expect(normalizeDecimalString(typed)).toBe(text))

test.each([
  ['12,5', 0, '12'],
  ['1.500', 0, '1500'],
  ['1.500', 3, '1.500'],
  ['1.234.567', 3, '1234567'],
])('%s with at most %i decimals is %s', (typed, decimals, text) =>
  expect(normalizeDecimalString(typed, decimals)).toBe(text),
)

/** A backspace is "<". */
const typeKeys = (keys: string, start = '', decimals = 2) =>
  [...keys].reduce(
    (field, key) => typeAmount(field, key === '<' ? field.text.slice(0, -1) : field.text + key, decimals),
    shownAmount(start),
  ).text

test.each([
  ['1.50', '1.50'],
  ['1.500', '1500'],
  ['1.5000', '15000'],
  ['1.500,5', '1500.5'],
  ['1.500<', '150'],
  ['1.50<00', '1.50'],
  ['12.345.678', '12345678'],
  ['12.345.67', '12345.67'],
  ['1.234,50', '1234.50'],
  ['1,234.50', '1234.50'],
  ['1234.50', '1234.50'],
  ['.5', '0.5'],
])('typed key by key, %s shows %s', (keys, text) => expect(typeKeys(keys)).toBe(text))

test.each([
  ['144.01', '5', '144.01'],
  ['144.01', ',5', '144.01'],
  ['144.01', '<15', '144.01'],
  ['0', '1.500', '1500'],
])('behind a shown %s, %s leads to %s', (start, keys, text) => expect(typeKeys(keys, start)).toBe(text))

test('a changed text is read anew, but a digit inside a fraction makes no thousands', () => {
  expect(typeAmount(shownAmount('1.25'), '1.500').text).toBe('1500')
  expect(typeAmount(shownAmount('144.01'), '144.501').text).toBe('144.50')
})

test('weights have three decimals', () => expect(typeKeys('1.5001', '', 3)).toBe('1.500'))

test.each([
  ['1.234.567', 1234567],
  ['12,349', 12.34],
  [1.234, 1.23],
  ['5.', 5],
  ['.', null],
  ['', null],
  [undefined, null],
  [0.285, 0.28],
])('%s reads as %s', (typed, amount) => expect(parseDecimalInput(typed)).toBe(amount))

test('zero is no positive amount', () => expect(parsePositiveAmount('0,00')).toBeNull())

describe('payouts and fees', () => {
  test.each([
    ['1.234,56', 123456],
    ['1 234,56', 123456],
    ['1234.5', 123450],
    ['1.234', 123400],
    ['12.34', 1234],
    ['5,', 500],
    ['.5', 50],
    ['150tl', 15000],
    ['₺ 150', 15000],
    ['+0000000000001', 100],
  ])('%s is %i kuruş', (typed, kurus) => expect(parseKurusAmount(typed)).toEqual({ ok: true, kurus }))

  test.each([
    [' ', 'Tutar girin.'],
    ['-5', 'Tutar negatif olamaz.'],
    ['5.', 'Tutar biçimi geçersiz.'],
    ['1.23,45', 'Tutar biçimi geçersiz.'],
    ['1.234.56', 'Tutar biçimi geçersiz.'],
    ['1,2,3', 'Tutar biçimi geçersiz.'],
    ['TL150', 'Tutar yalnız rakam içermeli.'],
    ['1,234.56', 'Tutar yalnız rakam içermeli.'],
    ['0,001', 'En fazla 2 ondalık hane girilebilir.'],
    ['1234567890123', 'Tutar çok büyük.'],
  ])('%s is refused', (typed, error) => expect(parseKurusAmount(typed)).toEqual({ ok: false, error }))

  test('corrections may be negative', () =>
    expect(parseKurusAmount('-5', { allowNegative: true })).toEqual({ ok: true, kurus: -500 }))
})
