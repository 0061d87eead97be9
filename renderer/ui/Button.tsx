import type { LucideIcon } from 'lucide-react'
import type { ComponentProps } from 'react'
import { Spinner } from './Spinner'

/** Grey while disabled. A button that is `busy` keeps its colour. */
const FILLED = 'font-medium forced-colors:border-2 not-aria-busy:disabled:bg-line not-aria-busy:disabled:text-muted'
const PLAIN = 'disabled:opacity-60'

const LOOKS = {
  primary: `${FILLED} bg-accent text-on-accent hover:bg-accent-strong`,
  secondary: `${PLAIN} border border-line-strong bg-surface text-ink hover:bg-sunken`,
  quiet: `${PLAIN} text-muted hover:bg-sunken hover:text-ink`,
  /** For a button in a row that only opens a confirmation. The confirmation's own button is `danger`. */
  risky: `${PLAIN} border border-red bg-surface text-red-ink hover:bg-red-soft`,
  danger: `${FILLED} bg-red text-on-tone hover:brightness-90`,
  warning: `${FILLED} bg-amber text-on-tone hover:brightness-90`,
  info: `${FILLED} bg-blue text-on-tone hover:brightness-90`,
}

const SIZES = {
  sm: 'min-h-8 px-3 font-normal text-sm',
  md: 'min-h-10 px-4',
  /** For touch screens: tills, tables and the kitchen. */
  lg: 'min-h-12 px-5 text-lg',
}

export interface ButtonLook {
  look?: keyof typeof LOOKS
  size?: keyof typeof SIZES
}

/** The look of a button for other elements, such as a link. */
export const buttonClass = ({ look = 'primary', size = 'md' }: ButtonLook = {}) =>
  `inline-flex items-center justify-center gap-2 whitespace-nowrap rounded-md transition-colors disabled:cursor-not-allowed ${LOOKS[look]} ${SIZES[size]}`

interface ButtonProps extends ComponentProps<'button'>, ButtonLook {
  icon?: LucideIcon
  /**
   * A text disables the button and replaces its label: `busy={save.isPending && 'Kaydediliyor...'}`. Outside of forms, a
   * press then also waits for a record that is still being searched.
   */
  busy?: string | false
}

/** A button that never submits a form unless it says `type="submit"`. */
export function Button({ look, size, icon: Icon, busy, disabled, className = '', children, ...rest }: ButtonProps) {
  return (
    <button
      type="button"
      disabled={disabled || Boolean(busy)}
      aria-busy={busy === undefined ? undefined : Boolean(busy)}
      className={`${buttonClass({ look, size })} ${className}`}
      {...rest}
    >
      {busy ? <Spinner size="sm" /> : Icon && <Icon size={16} aria-hidden className="shrink-0" />}
      {busy || children}
    </button>
  )
}

interface IconButtonProps extends Omit<ComponentProps<'button'>, 'children'> {
  icon: LucideIcon
  /** The button's accessible name and tooltip. */
  label: string
}

export function IconButton({ icon: Icon, label, className = '', ...rest }: IconButtonProps) {
  return (
    <button
      type="button"
      aria-label={label}
      title={label}
      className={`inline-flex size-8 shrink-0 items-center justify-center rounded-md text-muted transition-colors hover:bg-sunken hover:text-ink disabled:cursor-not-allowed disabled:opacity-40 ${className}`}
      {...rest}
    >
      <Icon size={18} aria-hidden />
    </button>
  )
}
