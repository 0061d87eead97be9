/*
 * Lets the support team choose a period, a business, a category and a priority, and shows or
 * exports the report for them. The filters are turned into one `request`, which serves as query
 * key, as query argument and as argument of the export, so the file is asked for with the same
 * filters as the figures. `rangeError` governs the rest: while the date range is invalid, no
 * report is fetched, the export button is disabled and an error takes the place of the figures.
 */
import { skipToken, useQuery } from '@tanstack/react-query'
import { FileSpreadsheet } from 'lucide-react'
import { toast } from 'react-hot-toast'
import { supportErrorText } from '@/services/api/supportErrors'
import { supportTicketsAdminApi } from '@/services/api/supportTickets'
import { toSelectOptions } from '@/services/enums/options'
import { SUPPORT_TICKET_CATEGORY_LABELS, SUPPORT_TICKET_PRIORITY_LABELS } from '@/services/enums/support'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { FilterSelect } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { lastDaysRange, localDayEndIso, localDayStartIso } from '@/utils/days'
import { saveServerFile } from '@/utils/files'
import { TenantChoice } from '../TenantChoice'
import { ReportFigures } from './ReportFigures'
import { supportReportRangeError } from './reportRules'

/**
 * A function of `now` instead of a constant, so that the 30 days can be counted from the current
 * date and not from when the module was loaded.
 */
const usualFilter = (now: Date) => ({ ...lastDaysRange(30, now), tenantId: '', category: '', priority: '' })

/** Number and kinds of tickets, and the time until they were answered. */
export function TicketReport() {
  const list = useCalendarFilters(usualFilter)
  const { startDate, endDate, tenantId, category, priority } = list.filters
  // Worked out anew on each render, so the message follows the dates without state of its own.
  const rangeError = supportReportRangeError(startDate, endDate)
  // Local days become points in time here. An empty choice becomes `undefined`, which stands for
  // no restriction.
  const request = {
    dateFrom: localDayStartIso(startDate),
    dateTo: localDayEndIso(endDate),
    tenantId: tenantId || undefined,
    category: category || undefined,
    priority: priority || undefined,
  }
  // `request` is part of the key, so a changed filter is a new query. `skipToken` keeps that query
  // from running while the range is invalid.
  const report = useQuery({
    queryKey: ['supportReport', request],
    queryFn: rangeError ? skipToken : () => supportTicketsAdminApi.getReport(request),
    meta: { shows: ['messages'] },
    // Always stale, like the ticket list beside it: both count the same tickets.
    staleTime: 0,
  })

  const exporting = useSingleFlight()
  // Uses the `request` and dates of the render in which the button was clicked. Changing a filter
  // while the export runs affects neither the file's contents nor its name.
  const exportReport = () =>
    exporting.run(async () => {
      // The error is caught inside the function given to `run`, so a failed export ends in a
      // message and not in a rejected promise.
      try {
        const file = await supportTicketsAdminApi.exportReport(request)
        saveServerFile(file, `Destek Talepleri Raporu ${startDate} - ${endDate}.xlsx`)
        toast.success('Rapor indirildi.')
      } catch (error) {
        // The fixed `id` makes a repeated failure replace the earlier toast instead of stacking
        // another on top.
        toast.error(supportErrorText(error, 'Rapor dışa aktarılamadı.'), { id: 'support-report-export' })
      }
    })

  return (
    <>
      <section aria-label="Filtreler" className="mb-4 rounded-lg border border-line bg-surface p-4">
        <div className="grid items-end gap-3 cw-sm:grid-cols-3 cw-2xl:grid-cols-6">
          <PeriodFilter list={list} />
          <FormField label="İşletme">
            <TenantChoice value={tenantId} onChange={tenantId => list.setFilters({ tenantId })} />
          </FormField>
          <FilterSelect
            label="Kategori"
            options={toSelectOptions(SUPPORT_TICKET_CATEGORY_LABELS)}
            value={category}
            onChange={category => list.setFilters({ category })}
          />
          <FilterSelect
            label="Öncelik"
            options={toSelectOptions(SUPPORT_TICKET_PRIORITY_LABELS)}
            value={priority}
            onChange={priority => list.setFilters({ priority })}
          />
          <Button
            look="secondary"
            icon={FileSpreadsheet}
            busy={exporting.busy && "Excel'e Aktar"}
            disabled={Boolean(rangeError)}
            onClick={exportReport}
          >
            Excel'e Aktar
          </Button>
        </div>
        {rangeError && (
          <p role="alert" className="mt-3 text-red-ink text-sm">
            {rangeError}
          </p>
        )}
      </section>
      {rangeError ? (
        <ErrorState title="Tarih aralığı geçersiz" message={rangeError} />
      ) : (
        <QueryView
          query={report}
          loading={<LoadingState message="Yükleniyor..." />}
          errorTitle="Rapor yüklenemedi"
          errorText={supportErrorText(
            report.error,
            'Destek raporu getirilemedi. Bağlantınızı kontrol edip tekrar deneyin.',
          )}
        >
          {data => <ReportFigures report={data} />}
        </QueryView>
      )}
    </>
  )
}
