import { FileDown } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { Button } from '@/ui/Button'
import { errorSummary } from '@/utils/errorSummary'
import { downloadBlob } from '@/utils/files'

const FORMATS = { pdf: { label: 'PDF', ending: 'pdf' }, excel: { label: 'Excel', ending: 'xlsx' } } as const
type Format = keyof typeof FORMATS

/** "Ak & Oğlu" becomes "Ak_Oğlu". */
export const fileNamePart = (name: string) => name.replace(/[^\wğüşöçıİĞÜŞÖÇ]+/g, '_')

interface StatementButtonsProps {
  /** Without the extension. */
  fileName: string
  /** Fetches the statement of all entries that match the list's filters. */
  load: (format: Format) => Promise<Blob>
}

/** The statement of a customer's or a supplier's account as a file. */
export function StatementButtons({ fileName, load }: StatementButtonsProps) {
  const [running, setRunning] = useState<Format | null>(null)
  const save = async (format: Format) => {
    setRunning(format)
    try {
      downloadBlob(await load(format), `${fileName}.${FORMATS[format].ending}`)
    } catch (error) {
      console.error('Export error:', errorSummary(error))
      toast.error('Ekstre oluşturulurken bir hata oluştu.')
    } finally {
      setRunning(null)
    }
  }
  return (['pdf', 'excel'] as const).map(format => (
    <Button
      key={format}
      look="secondary"
      icon={FileDown}
      disabled={running !== null}
      busy={running === format && 'Hazırlanıyor...'}
      onClick={() => save(format)}
    >
      {FORMATS[format].label}
    </Button>
  ))
}
