import type { ReactNode } from 'react'
import { BackLink } from '@/ui/BackLink'
import { PageHeader } from '@/ui/PageHeader'

/** Of the pages that the hotel's dashboard leads to. */
export const HotelPageHeader = ({ title, children }: { title: string; children: ReactNode }) => (
  <>
    <BackLink to="/hotel/dashboard">Otel Paneli</BackLink>
    <PageHeader title={title}>{children}</PageHeader>
  </>
)
