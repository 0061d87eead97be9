/*
 * Pairs the browser's colour picker with a text box over one value that the parent owns. Either
 * input reports its change through the same callback, so the two stay in step.
 */
import { FormField } from '@/ui/FormField'
import { TextInput } from '@/ui/TextInput'

/**
 * A native colour input cannot show an empty value and would fall back to black. This stands in
 * for display alone: the value stays empty until the user picks or types something.
 */
const USUAL_COLOR = '#6366f1'

interface ColorFieldProps {
  value: string
  onValueChange: (color: string) => void
}

/** A colour that is picked or typed as a code. */
export const ColorField = ({ value, onValueChange }: ColorFieldProps) => (
  <FormField label="Renk">
    <div className="flex gap-2">
      <input
        type="color"
        aria-label="Renk seç"
        className="h-10 w-12 shrink-0 cursor-pointer rounded-md border border-line-strong bg-surface p-1"
        value={value || USUAL_COLOR}
        onChange={event => onValueChange(event.target.value)}
      />
      <TextInput placeholder={USUAL_COLOR} value={value} onChange={event => onValueChange(event.target.value)} />
    </div>
  </FormField>
)
