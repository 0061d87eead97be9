const SIZES = { sm: 'size-7 text-xs', md: 'size-10', lg: 'size-12 text-lg' }

interface InitialsProps {
  /** Each gives its first letter. */
  names: readonly (string | null | undefined)[]
  size?: keyof typeof SIZES
}

/** Stands for a person without a picture. */
export const Initials = ({ names, size = 'md' }: InitialsProps) => (
  <span
    aria-hidden
    className={`flex shrink-0 items-center justify-center rounded-full bg-accent-soft font-semibold text-accent-ink ${SIZES[size]}`}
  >
    {names.map(name => name?.[0]).join('') || '??'}
  </span>
)
