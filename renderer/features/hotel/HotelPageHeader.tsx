import type { ReactNode } from 'react'
import { BackLink } from '@/ui/BackLink'
import { PageHeader } from '@/ui/PageHeader'

/** Header of the pages that are opened from the hotel's dashboard. */
export const HotelPageHeader = ({ title, children }: { title: string; children: ReactNode }) => (
  <>
    <BackLink to="/hotel/dashboard">Otel Paneli</BackLink>
    <PageHeader title={title}>{children}</PageHeader>
  </>
)
