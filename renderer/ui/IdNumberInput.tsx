import type { ComponentProps } from 'react'
import { rewriteInserted, rewriteTyped, withoutBlanks } from './rewriteTyped'
import { TextInput } from './TextInput'

/** Drops "VKN:" in front of a pasted number. */
const dropLabel = rewriteInserted(pasted => withoutBlanks(pasted.replace(/^\D*[\s:](?=\d)/, '')))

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
    onBeforeInput={dropLabel}
    onChange={event => {
      rewriteTyped(event.target, withoutBlanks)
      onChange?.(event)
    }}
    {...rest}
  />
)
