import type { ComponentProps } from 'react'

interface FileInputProps extends Omit<ComponentProps<'input'>, 'type' | 'onChange'> {
  /** At least one. */
  onChoose: (files: File[]) => void
}

/**
 * The browser's own file field, unseen: inside a label that looks like something to press, or `hidden` and opened with
 * `ref.current?.click()`.
 */
export const FileInput = ({ onChoose, ...rest }: FileInputProps) => (
  <input
    type="file"
    className="sr-only"
    onChange={({ target }) => {
      const files = [...(target.files ?? [])]
      // The same file can be chosen again.
      target.value = ''
      if (files.length > 0) onChoose(files)
    }}
    {...rest}
  />
)
