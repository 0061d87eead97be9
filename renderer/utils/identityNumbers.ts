/** "tr33 0006 …" as the bank writes it: no blanks, capitals. */
export const compactIban = (text: string) => text.replace(/[\s-]/g, '').toUpperCase()

/** Whether the text is a Turkish IBAN with correct check digits. */
export function isValidIban(iban: string): boolean {
  if (!/^TR\d{24}$/.test(iban)) return false
  // Letters count from A = 10. The remainder is built digit by digit: the whole is too long for a JavaScript number.
  const digits = (iban.slice(4) + iban.slice(0, 4)).replace(/[A-Z]/g, letter => String(letter.charCodeAt(0) - 55))
  return [...digits].reduce((rest, digit) => (rest * 10 + Number(digit)) % 97, 0) === 1
}

const sum = (numbers: readonly number[]) => numbers.reduce((total, number) => total + number, 0)

/** The identity number of a person. */
export function isValidTckn(text: string): boolean {
  if (!/^[1-9]\d{10}$/.test(text)) return false
  const digits = Array.from(text, Number)
  const [odd, even] = [0, 1].map(rest => sum(digits.slice(0, 9).filter((_, index) => index % 2 === rest)))
  const tenth = (((7 * (odd ?? 0) - (even ?? 0)) % 10) + 10) % 10
  return digits[9] === tenth && digits[10] === sum(digits.slice(0, 10)) % 10
}

/** The tax number of a company. */
export function isValidVkn(text: string): boolean {
  if (!/^\d{10}$/.test(text)) return false
  const digits = Array.from(text, Number)
  const parts = digits.slice(0, 9).map((digit, index) => {
    const shifted = (digit + 9 - index) % 10
    return shifted === 0 ? 0 : (shifted * 2 ** (9 - index)) % 9 || 9
  })
  return digits[9] === (10 - (sum(parts) % 10)) % 10
}
