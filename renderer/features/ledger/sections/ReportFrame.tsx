import type { UseQueryResult } from '@tanstack/react-query'
import { FileDown, FileSpreadsheet, RefreshCw } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { ReportFormat } from '@/services/api/ledger'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { errorSummary } from '@/utils/errorSummary'
import { downloadBlob } from '@/utils/files'

const FILES = {
  pdf: { ending: 'pdf', type: 'application/pdf' },
  excel: { ending: 'xlsx', type: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet' },
} satisfies Record<ReportFormat, { ending: string; type: string }>

interface ReportFrameProps<Report> {
  query: UseQueryResult<Report>
  /** Fields for the statement's period or date. */
  parameters: ReactNode
  load: (format: ReportFormat) => Promise<Blob>
  /** Without the extension. */
  fileName: string
  children: (report: Report) => ReactNode
}

/** Frame of the four statements: their parameters, loading and error states, and the files that the server creates. */
export function ReportFrame<Report>({ query, parameters, load, fileName, children }: ReportFrameProps<Report>) {
  const [running, setRunning] = useState<ReportFormat | null>(null)
  const download = async (format: ReportFormat) => {
    const { ending, type } = FILES[format]
    setRunning(format)
    try {
      downloadBlob(new Blob([await load(format)], { type }), `${fileName}.${ending}`)
    } catch (error) {
      console.error('Export error:', errorSummary(error))
      window.alert('Rapor oluşturulurken bir hata oluştu.')
    } finally {
      setRunning(null)
    }
  }
  const exportButton = (format: ReportFormat, label: string) => (
    <Button
      look={format === 'pdf' ? 'primary' : 'secondary'}
      icon={format === 'pdf' ? FileDown : FileSpreadsheet}
      busy={running === format && 'Oluşturuluyor...'}
      disabled={running !== null || !query.data}
      onClick={() => download(format)}
    >
      {label}
    </Button>
  )
  return (
    <>
      <div className="mb-4 flex flex-wrap items-center gap-3">
        <div className="flex flex-wrap items-center gap-3">{parameters}</div>
        <div className="ml-auto flex flex-wrap gap-3">
          <Button look="secondary" icon={RefreshCw} onClick={() => query.refetch()}>
            Yenile
          </Button>
          {exportButton('pdf', 'PDF İndir')}
          {exportButton('excel', 'Excel İndir')}
        </div>
      </div>
      <QueryView
        query={query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorTitle="Rapor bulunamadı"
        errorText="Rapor yüklenemedi. Bağlantınızı kontrol edip tekrar deneyin."
      >
        {children}
      </QueryView>
    </>
  )
}
