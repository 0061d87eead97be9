import { ArrowRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { useAuthStore } from '@/services/session'
import { Link } from '@/ui/Link'
import { PageHeader } from '@/ui/PageHeader'
import { useToday } from '@/ui/useToday'
import { formatDay, toLocalIsoDate } from '@/utils/days'

// Parts that the homes outside the business modes have in common.

export const LOAD_FAILURE = {
  errorTitle: 'Veriler yuklenemedi',
  errorText: 'Dashboard verileri yuklenirken bir hata olustu.',
}

export function Greeting({ children }: { children?: ReactNode }) {
  const firstName = useAuthStore(({ user }) => user?.firstName)
  return (
    <PageHeader title={`Hos Geldiniz, ${firstName}!`} subtitle={formatDay(toLocalIsoDate(useToday()))}>
      {children}
    </PageHeader>
  )
}

export const Cards = ({ children }: { children: ReactNode }) => (
  <div className="mb-4 grid gap-4 cw-xs:grid-cols-2 cw-lg:grid-cols-4">{children}</div>
)

/** Leads from a card with a few rows to the page with all of them. */
export const MoreLink = ({ to, children = 'Tumu' }: { to: string; children?: string }) => (
  <Link
    to={to}
    otherwise={null}
    className="inline-flex items-center gap-1 font-medium text-accent-ink text-sm hover:underline"
  >
    {children} <ArrowRight size={16} aria-hidden />
  </Link>
)
