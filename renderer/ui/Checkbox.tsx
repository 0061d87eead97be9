/*
 * Renders a checkbox inside its label, so that a press on the text or the hint toggles it too.
 */
import type { ComponentProps, ReactNode } from 'react'

interface CheckboxProps extends Omit<ComponentProps<'input'>, 'type'> {
  /** The label beside the box. */
  children: ReactNode
  hint?: string
}

/**
 * `className` styles the label, while the remaining props go to the input.
 */
export const Checkbox = ({ children, hint, className = '', ...rest }: CheckboxProps) => (
  <label className={`flex min-h-6 cursor-pointer items-start gap-2 py-0.5 ${className}`}>
    <input type="checkbox" className="mt-0.5 size-4 shrink-0 accent-accent" {...rest} />
    <span>
      {children}
      {hint && <span className="block text-xs text-faint">{hint}</span>}
    </span>
  </label>
)
