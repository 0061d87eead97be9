import type { ComponentProps, WheelEvent } from 'react'
import { type InputLook, useInputProps } from './inputStyle'

/** While somebody scrolls a form, the wheel would change the number under the pointer, which nobody would notice. */
const leaveOnWheel = ({ currentTarget: field }: WheelEvent<HTMLInputElement>) => field.type === 'number' && field.blur()

export const TextInput = (props: ComponentProps<'input'> & InputLook) => (
  <input onWheel={leaveOnWheel} {...useInputProps(props, 'min-h-10')} />
)

export const TextArea = (props: ComponentProps<'textarea'> & InputLook) => (
  <textarea {...useInputProps(props, 'min-h-20 py-2')} />
)
