import type { ComponentProps } from 'react'
import { type InputLook, useInputProps } from './inputStyle'

export const TextInput = (props: ComponentProps<'input'> & InputLook) => <input {...useInputProps(props, 'min-h-10')} />

export const TextArea = (props: ComponentProps<'textarea'> & InputLook) => (
  <textarea {...useInputProps(props, 'min-h-20 py-2')} />
)
