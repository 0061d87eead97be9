import type { ReactNode } from 'react'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import type { Period } from './period'

interface ReportPeriodProps {
  period: Period
  onChange: (period: Period) => void
  /** Beside the two days. */
  children?: ReactNode
}

export const ReportPeriod = ({ period, onChange, children }: ReportPeriodProps) => (
  <div className="flex flex-wrap items-end gap-3">
    <FormField label="Başlangıç" className="w-44">
      <DateInput value={period.startDate} onValueChange={startDate => onChange({ ...period, startDate })} />
    </FormField>
    <FormField label="Bitiş" className="w-44">
      <DateInput value={period.endDate} onValueChange={endDate => onChange({ ...period, endDate })} />
    </FormField>
    {children}
  </div>
)
