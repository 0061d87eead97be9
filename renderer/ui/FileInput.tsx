import type { ComponentProps } from 'react'

interface FileInputProps extends Omit<ComponentProps<'input'>, 'type' | 'onChange'> {
  /** Gets at least one file. */
  onChoose: (files: File[]) => void
}

/**
 * The browser's own file field, but invisible. It stands inside a label that looks like a button, or it is `hidden` and
 * opened with `ref.current?.click()`.
 */
export const FileInput = ({ onChoose, ...rest }: FileInputProps) => (
  <input
    type="file"
    className="sr-only"
    onChange={({ target }) => {
      const files = [...(target.files ?? [])]
      // Without this, choosing the same file again would fire no event.
      target.value = ''
      if (files.length > 0) onChoose(files)
    }}
    {...rest}
  />
)
