/*
 * Offers the recent quote requests as choices in a searchable select and reports the id of the
 * chosen one. The current value also goes to the hook that supplies the choices, and the parent
 * keeps the selection. A request without a customer name still gets a readable label, through a
 * fallback text.
 */
import { recentQuoteRequestsQuery } from '@/services/api/quoteRequests'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useChoices } from '@/ui/useChoices'

interface QuoteRequestFilterProps {
  value: string
  onChange: (requestId: string) => void
}

/** Filters purchase quotes by the quote request whose offers they were made from. */
export function QuoteRequestFilter({ value, onChange }: QuoteRequestFilterProps) {
  const { rows, list } = useChoices(recentQuoteRequestsQuery(), value)
  return (
    <FormField label="Teklif Talebi" className="w-64">
      <SearchableSelect
        {...list}
        placeholder="Tümü"
        emptyMessage="Teklif talebi bulunamadı"
        options={rows.map(({ id, requestNo, customerName }) => ({
          value: id,
          label: `${requestNo} - ${customerName || 'Müşteri Yok'}`,
        }))}
        onChange={onChange}
      />
    </FormField>
  )
}
