import type { ReactNode } from 'react'
import { useLocation } from 'react-router'
import { ContentArea } from '@/ui/ContentArea'

/** The content area of a router's pages, each of which begins at its top. */
export const PageArea = ({ children }: { children: ReactNode }) => (
  <ContentArea pathname={useLocation().pathname}>{children}</ContentArea>
)
