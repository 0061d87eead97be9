const DEFAULT_COUNTRY_CODE = '90'
const NATIONAL_DIGITS = 10
const FEWEST_DIGITS = 8

/**
 * Drops the 0 that is dialled only within a country: "+90 (0)532 …", "90 0532 …", "+49 (0)30 …". "90 05" keeps its 0:
 * users search for the last digits of a number.
 */
export const withoutTrunkZero = (phone: string) =>
  phone.replace(/(?<=\d\D*)\(0\)|(?<=\+90\D*)0|(?<=^\s*(?:00)?90\s+)0(?=\D*\d{3})/, '')

/** International digits without a plus sign, for matching, links and sending; null if it can't be a phone number. */
export function normalizePhone(input: string | null | undefined, countryCode = DEFAULT_COUNTRY_CODE): string | null {
  const digits = withoutTrunkZero(input ?? '').replace(/\D/g, '')
  const ifLongEnough = (number: string) => (number.length >= FEWEST_DIGITS ? number : null)
  if (digits.startsWith('00')) return ifLongEnough(digits.slice(2))
  if (/^\D*\+/.test(input ?? '')) return ifLongEnough(digits)
  if (digits.startsWith(countryCode) && digits.length === countryCode.length + NATIONAL_DIGITS) return digits
  const national = digits.replace(/^0/, '')
  return national.length === NATIONAL_DIGITS ? countryCode + national : ifLongEnough(national)
}

/** "+90 532 123 45 67"; another country's number as "+" and its digits; any other text unchanged. */
export function formatPhoneDisplay(input: string | null | undefined): string {
  const digits = normalizePhone(input)
  if (!digits) return input ?? ''
  return `+${digits.replace(/^90(\d{3})(\d{3})(\d\d)(\d\d)$/, '90 $1 $2 $3 $4')}`
}

/** A number copied from another program often contains invisible characters (`Cf`). */
const ONLY_NUMBER = /^[+\d\s()./\p{Pd}\p{Cf}]+$/u

/** All spellings of a Turkish number as "05321234567"; any other number as its digits. */
const nationalDigits = (phone: string) => withoutCountry(normalizePhone(phone) ?? phone.replace(/\D/g, ''))
const withoutCountry = (digits: string) => digits.replace(/^90(?=\d{10}$)/, '0')

/** Whether a search for a number finds this one, however either is written: digits are compared with digits. */
export function phoneContains(phone: string | null | undefined, search: string): boolean {
  if (!phone || !ONLY_NUMBER.test(phone) || !ONLY_NUMBER.test(search)) return false
  const national = withoutTrunkZero(search).replace(/^\D*(\+|00)90/, '0')
  const wanted = withoutCountry(national.replace(/\D/g, ''))
  const digits = nationalDigits(phone)
  // "0049 171" begins a foreign number, but "0053" may be the last digits of a Turkish one, or a product's code.
  const isDialled = /^\D*(\+|00)/.test(phone) && `00${digits}`.startsWith(wanted)
  return wanted !== '' && (isDialled || digits.includes(wanted))
}
