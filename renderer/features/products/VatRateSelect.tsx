/*
 * Lets the user choose a VAT percentage, converting between the number in the form and the strings
 * that a select works with.
 */
import { SelectInput } from '@/ui/SelectInput'

const VAT_RATES = [0, 1, 10, 18, 20]

interface VatRateSelectProps {
  value: number
  onValueChange: (percent: number) => void
  'aria-label'?: string
}

/** Offers today's rates; an older one stays until another is chosen. */
export function VatRateSelect({ value, onValueChange, ...rest }: VatRateSelectProps) {
  // A product stored with 8 gets 8 appended as a last option. The list is copied, so the shared
  // constant stays unchanged.
  const rates = VAT_RATES.includes(value) ? VAT_RATES : [...VAT_RATES, value]
  return (
    <SelectInput
      options={rates.map(rate => ({ value: String(rate), label: `%${rate}` }))}
      value={String(value)}
      onChange={event => onValueChange(Number(event.target.value))}
      {...rest}
    />
  )
}
