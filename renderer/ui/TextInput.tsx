import type { ComponentProps, FormEvent, KeyboardEvent, WheelEvent } from 'react'
import { type InputLook, useInputProps } from './inputStyle'

/** While somebody scrolls a form, the wheel would change the number under the pointer, which nobody would notice. */
const leaveOnWheel = ({ currentTarget: field }: WheelEvent<HTMLInputElement>) => field.type === 'number' && field.blur()

/** A digit typed behind a 0 takes its place. */
function dropLeadingZero({ currentTarget: field }: FormEvent<HTMLInputElement>) {
  if (field.type === 'number' && /^0\d/.test(field.value)) field.value = field.value.replace(/^0+(?=\d)/, '')
}

/** A scanner ends each code with Enter: the next one takes the place of the last. */
const markSearch = ({ key, currentTarget: field }: KeyboardEvent<HTMLInputElement>) =>
  field.type === 'search' && key === 'Enter' && field.select()

export const TextInput = ({ onKeyDown, ...props }: ComponentProps<'input'> & InputLook) => (
  <input
    onWheel={leaveOnWheel}
    onInput={dropLeadingZero}
    {...useInputProps(props, 'min-h-10')}
    onKeyDown={event => {
      markSearch(event)
      onKeyDown?.(event)
    }}
  />
)

export const TextArea = (props: ComponentProps<'textarea'> & InputLook) => (
  <textarea {...useInputProps(props, 'min-h-20 py-2')} />
)
