import type { ComponentProps } from 'react'
import { dropBlanks, rewriteTyped, withoutBlanks } from './rewriteTyped'
import { TextInput } from './TextInput'

/** For numbers that people write in groups, such as a tax number. Blanks are dropped, and `maxLength` doesn't count them. */
export const IdNumberInput = ({
  value,
  maxLength,
  onChange,
  ...rest
}: ComponentProps<typeof TextInput> & { value: string }) => (
  <TextInput
    value={value}
    // The value may have been stored with blanks, which are dropped with the first change.
    maxLength={maxLength && maxLength + value.length - withoutBlanks(value).length}
    onBeforeInput={dropBlanks}
    onChange={event => {
      rewriteTyped(event.target, withoutBlanks)
      onChange?.(event)
    }}
    {...rest}
  />
)
