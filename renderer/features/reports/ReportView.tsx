import type { UseQueryResult } from '@tanstack/react-query'
import { Inbox } from 'lucide-react'
import type { ReactNode } from 'react'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'

export const NO_DATA = 'Veri bulunamadı'

/** A report, or its loading state or error. */
export const ReportView = <Report,>({
  query,
  children,
}: {
  query: UseQueryResult<Report>
  children: (report: Report) => ReactNode
}) => (
  <QueryView query={query} loading={<LoadingState message="Yükleniyor..." />} errorText="Rapor yüklenemedi">
    {report =>
      report ? <div className="space-y-4">{children(report)}</div> : <EmptyState icon={Inbox} title={NO_DATA} />
    }
  </QueryView>
)

/** The figures above a report, side by side as far as there is room. */
export const Cards = ({ children }: { children: ReactNode }) => (
  <div className="grid grid-cols-[repeat(auto-fit,minmax(15.5rem,1fr))] gap-4">{children}</div>
)
