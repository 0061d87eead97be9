/*
 * Offers the customer's account statement as a PDF or an Excel file. Clicking a button asks the
 * API for the statement under the given filter and hands the result to downloadBlob with a file
 * name built from the customer's name. Both buttons share one running state, so one export runs at
 * a time.
 */
import { FileDown } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { customerAccountApi, type StatementFilter } from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import { errorSummary } from '@/services/http/failures'
import { Button } from '@/ui/Button'
import { downloadBlob } from '@/utils/files'

/**
 * The keys are what the API receives as format; the ending is used just for the file name, so
 * excel is requested but xlsx is saved.
 */
const FORMATS = { pdf: { label: 'PDF', ending: 'pdf' }, excel: { label: 'Excel', ending: 'xlsx' } } as const
type Format = keyof typeof FORMATS

/**
 * Each run of characters other than ASCII word characters and the listed Turkish letters becomes
 * one underscore: 'Ayşe  Yılmaz' gives CariEkstre_Ayşe_Yılmaz.pdf. An empty name falls back to
 * Musteri.
 */
const statementFileName = (customerName: string, format: Format) =>
  `CariEkstre_${customerName.replace(/[^\wğüşöçıİĞÜŞÖÇ]+/g, '_') || 'Musteri'}.${FORMATS[format].ending}`

interface StatementButtonsProps {
  customer: Customer
  /** The statement covers every entry that the list would show. */
  filter: StatementFilter
}

export function StatementButtons({ customer, filter }: StatementButtonsProps) {
  const [running, setRunning] = useState<Format | null>(null)
  const save = async (format: Format) => {
    setRunning(format)
    try {
      const data = await customerAccountApi.exportStatement(customer.id, { ...filter, format })
      downloadBlob(data, statementFileName(customer.fullName, format))
    } catch (error) {
      console.error('Export error:', errorSummary(error))
      toast.error('Ekstre oluşturulurken bir hata oluştu.')
    } finally {
      // Runs after a failure too; otherwise both buttons would stay disabled.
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
