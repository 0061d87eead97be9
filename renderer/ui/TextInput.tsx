import type { ComponentProps, FormEvent, KeyboardEvent, MouseEvent, WheelEvent } from 'react'
import { type InputLook, useInputProps } from './inputStyle'

/** Without this, scrolling a form with the wheel could change the number under the pointer unnoticed. */
const leaveOnWheel = ({ currentTarget: field }: WheelEvent<HTMLInputElement>) => field.type === 'number' && field.blur()

/** A digit typed after a 0 replaces it. */
function dropLeadingZero({ currentTarget: field }: FormEvent<HTMLInputElement>) {
  if (field.type === 'number' && /^0\d/.test(field.value)) field.value = field.value.replace(/^0+(?=\d)/, '')
}

/** Barcode scanners end each code with Enter. Selecting the text then lets the next code replace it. */
const markSearch = ({ key, currentTarget: field }: KeyboardEvent<HTMLInputElement>) =>
  field.type === 'search' && key === 'Enter' && field.select()

/** The press that brings the focus selects the old text, so that typing replaces it. A further press places the caret. */
function markOnEntering({ currentTarget: field }: MouseEvent<HTMLInputElement>) {
  if (field.type === 'search' && document.activeElement !== field)
    field.addEventListener('focus', () => field.select(), { once: true })
}

export const TextInput = ({ onKeyDown, ...props }: ComponentProps<'input'> & InputLook) => (
  <input
    onWheel={leaveOnWheel}
    onInput={dropLeadingZero}
    onMouseDown={markOnEntering}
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
