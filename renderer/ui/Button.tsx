import type { ComponentProps } from 'react'

const LOOKS = {
  primary: 'bg-accent text-on-accent hover:bg-accent-strong',
  secondary: 'border border-line-strong bg-surface text-ink hover:bg-sunken',
  quiet: 'text-muted hover:bg-sunken hover:text-ink',
  danger: 'bg-red text-on-accent hover:bg-red-ink',
}

const SIZES = {
  sm: 'min-h-8 px-3 text-sm',
  md: 'min-h-10 px-4',
  /** For fingers: tills, tables and the kitchen. */
  lg: 'min-h-12 px-5 text-lg',
}

interface ButtonProps extends ComponentProps<'button'> {
  look?: keyof typeof LOOKS
  size?: keyof typeof SIZES
}

/** A button that never submits a form unless it says `type="submit"`. */
export function Button({ look = 'primary', size = 'md', className = '', ...rest }: ButtonProps) {
  return (
    <button
      type="button"
      className={`inline-flex items-center justify-center gap-2 rounded-md font-medium transition-colors disabled:cursor-not-allowed disabled:opacity-60 ${LOOKS[look]} ${SIZES[size]} ${className}`}
      {...rest}
    />
  )
}
