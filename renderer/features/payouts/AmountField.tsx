/*
 * Renders a controlled money input whose text stays with the caller, which also does the parsing.
 * The fill-in button writes formatted text through the same `onChange` as typing, and appears
 * whenever `wholeKurus` is given, even when it is 0.
 */
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { TextInput } from '@/ui/TextInput'
import { formatKurusForInput } from './vocabulary'

interface AmountFieldProps {
  label: string
  value: string
  onChange: (text: string) => void
  /** The amount that "Tamamı" fills in. */
  wholeKurus?: number
}

/** A typed amount. Ambiguous input is refused, never guessed. */
export const AmountField = ({ label, value, onChange, wholeKurus }: AmountFieldProps) => (
  <FormField
    label={label}
    action={
      wholeKurus !== undefined && (
        <Button look="quiet" size="sm" onClick={() => onChange(formatKurusForInput(wholeKurus))}>
          Tamamı
        </Button>
      )
    }
  >
    <TextInput
      inputMode="decimal"
      placeholder="0,00"
      className="money"
      value={value}
      onChange={event => onChange(event.target.value)}
    />
  </FormField>
)
