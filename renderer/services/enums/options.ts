/** A label table as the entries of a select control. Objects list their whole-number keys in ascending order. */
export const toNumericOptions = (labels: Partial<Record<number, string>>) =>
  Object.entries(labels).map(([value, label = '']) => ({ value: Number(value), label }))

/** The same for `SelectInput`, whose values are texts. */
export const toSelectOptions = (labels: Partial<Record<number, string>>) =>
  Object.entries(labels).map(([value, label = '']) => ({ value, label }))
