/*
 * Draws a round badge with the first character of each of a person's names; a missing or empty
 * name adds nothing, and screen readers skip the badge.
 */
import type { ImportedCustomer } from '@/services/api/customers'

const SIZES = { sm: 'size-7 text-xs', md: 'size-10', lg: 'size-12 text-lg' }

interface InitialsProps {
  person: Pick<ImportedCustomer, 'firstName' | 'lastName'>
  size?: keyof typeof SIZES
}

export const Initials = ({ person: { firstName, lastName }, size = 'md' }: InitialsProps) => (
  <span
    aria-hidden
    className={`flex shrink-0 items-center justify-center rounded-full bg-accent-soft font-semibold text-accent-ink ${SIZES[size]}`}
  >
    {firstName?.[0]}
    {lastName?.[0]}
  </span>
)
