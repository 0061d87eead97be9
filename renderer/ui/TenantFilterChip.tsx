/*
 * Shows the business that a list is filtered by as a chosen chip. A press clears its id and name
 * together, in one call. A filter whose name is missing gets a fixed word instead.
 */
import { X } from 'lucide-react'
import { Chip } from './Chip'

interface TenantFilterChipProps {
  list: {
    filters: { tenantId: string; tenantName: string }
    setFilters: (none: { tenantId: ''; tenantName: '' }) => void
  }
}

/** Removes a list's filter by business. Rendered only while there is one. */
export const TenantFilterChip = ({ list: { filters, setFilters } }: TenantFilterChipProps) =>
  filters.tenantId !== '' && (
    <Chip isChosen title="İşletme filtresini kaldır" onClick={() => setFilters({ tenantId: '', tenantName: '' })}>
      <span className="inline-flex items-center gap-1">
        İşletme: {filters.tenantName || 'seçili'}
        <X size={14} aria-hidden />
      </span>
    </Chip>
  )
