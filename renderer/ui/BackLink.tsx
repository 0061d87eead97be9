import { ArrowLeft } from 'lucide-react'
import { Link } from './Link'

/** Stands above a page's title, and leads to its parent page. */
export const BackLink = ({ to, children }: { to: string; children: string }) => (
  <Link otherwise={null} to={to} className="mb-2 inline-flex items-center gap-1 text-muted text-sm hover:text-ink">
    <ArrowLeft size={16} aria-hidden /> {children}
  </Link>
)
