import { X } from 'lucide-react'
import { Chip } from './Chip'

interface TenantFilterChipProps {
  tenantId: string
  tenantName: string
  onClear: () => void
}

/** While a list shows one business alone. */
export const TenantFilterChip = ({ tenantId, tenantName, onClear }: TenantFilterChipProps) =>
  tenantId !== '' && (
    <Chip isChosen title="İşletme filtresini kaldır" onClick={onClear}>
      <span className="inline-flex items-center gap-1">
        İşletme: {tenantName || 'seçili'}
        <X size={14} aria-hidden />
      </span>
    </Chip>
  )
