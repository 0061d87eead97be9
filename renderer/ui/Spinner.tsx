import { LoaderCircle } from 'lucide-react'

const SPINNER_SIZES = { sm: 16, md: 24, lg: 32 }

interface SpinnerProps {
  size?: keyof typeof SPINNER_SIZES
  className?: string
}

export const Spinner = ({ size = 'md', className = '' }: SpinnerProps) => (
  <LoaderCircle
    size={SPINNER_SIZES[size]}
    aria-hidden
    className={`shrink-0 animate-spin text-accent in-[button]:text-current ${className}`}
  />
)
