/**
 * Builds the checks for form fields, pairing a predicate with the message for a refused value. The
 * predicates look only at the runtime type and the value itself, and ignore the form's other
 * `values`. A text rule therefore never judges a number, nor a number rule a text.
 */
export interface ValidationRule<Values = unknown> {
  validate: (value: unknown, values: Values) => boolean
  message: string
}

const rule = (message: string, validate: (value: unknown) => boolean): ValidationRule => ({ validate, message })

/** Accepts every value that isn't a string, so that the rule only checks strings. */
const ifText = (test: (text: string) => boolean) => (value: unknown) => typeof value !== 'string' || test(value)
/**
 * A number typed as text passes unchecked: `min(0)` accepts '-1' but refuses -1. NaN fails both
 * `min` and `max`, because its comparisons are false.
 */
const ifNumber = (test: (number: number) => boolean) => (value: unknown) => typeof value !== 'number' || test(value)

function isFilled(value: unknown) {
  if (typeof value === 'string') return value.trim() !== ''
  if (typeof value === 'number') return !Number.isNaN(value)
  return value !== null && value !== undefined
}

export const isEmailAddress = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text)

/** Rules for `useForm`. All but `required` accept a missing value, so a required field must list `required` first. */
export const validators = {
  required: (message = 'Bu alan zorunludur') => rule(message, isFilled),
  email: (message = 'Gecerli bir email adresi giriniz') =>
    rule(
      message,
      ifText(text => text === '' || isEmailAddress(text)),
    ),
  // Refuses '', whose length is 0, whereas `email` and `phone` let it pass. Undefined is accepted.
  minLength: (length: number, message = `En az ${length} karakter olmalidir`) =>
    rule(
      message,
      ifText(text => text.length >= length),
    ),
  maxLength: (length: number, message = `En fazla ${length} karakter olmalidir`) =>
    rule(
      message,
      ifText(text => text.length <= length),
    ),
  min: (least: number, message = `En az ${least} olmalidir`) =>
    rule(
      message,
      ifNumber(number => number >= least),
    ),
  max: (most: number, message = `En fazla ${most} olmalidir`) =>
    rule(
      message,
      ifNumber(number => number <= most),
    ),
  // Counts digits after dropping all other characters: '0532 123 45 67' has 11 and passes, '+90
  // 532 123 45 67' has 12 and is refused.
  phone: (message = 'Gecerli bir telefon numarasi giriniz') =>
    rule(
      message,
      ifText(text => text === '' || /^\d{10,11}$/.test(text.replace(/\D/g, ''))),
    ),
  password: (message = 'Sifre en az 6 karakter olmalidir') => validators.minLength(6, message),
}
