import { readNumber } from '@/utils/numbers'

interface NumberForm<Name extends string> {
  values: Record<Name, number>
  setValue: (name: Name, value: number) => void
}

/** For a `MoneyInput` that counts 0 when it is emptied: `<MoneyInput {...numberField(form, 'capacity')} />`. */
export const numberField = <Name extends string>(form: NumberForm<NoInfer<Name>>, name: Name) => ({
  value: form.values[name],
  onValueChange: (value: number | null) => form.setValue(name, value ?? 0),
})

/** For a `MoneyInput` whose value is kept as a plain text: "1250.5", or "" while it is empty. */
export const numberTextField = (text: string, change: (text: string) => void) => ({
  value: readNumber(text),
  onValueChange: (value: number | null) => change(value?.toString() ?? ''),
})
