import { MONTH_NAMES } from '@/utils/dates'

/** A label table as the entries of a select control. Objects list their whole-number keys in ascending order. */
export const toNumericOptions = (labels: Partial<Record<number, string>>) =>
  Object.entries(labels).map(([value, label = '']) => ({ value: Number(value), label }))

/** A label table as the options of a `SelectInput`, whose values are texts. */
export const toSelectOptions = (labels: Partial<Record<number, string>> | Partial<Record<string, string>>) =>
  Object.entries(labels).map(([value, label = '']) => ({ value, label }))

/** From January, which is 1. */
export const MONTH_OPTIONS = MONTH_NAMES.map((label, index) => ({ value: String(index + 1), label }))
