/*
 * Connects a platform and period filter to one filter object that the parent owns.
 */
import type { PlatformOrderFilter } from '@/services/api/courierIntegrations'
import type { PlatformDescriptor } from '@/services/api/platformAccounts'
import { PeriodFilter } from '@/ui/PeriodFilter'

/**
 * The starting state of both the orders and the settlement tab. They share this object, so it must
 * not be mutated.
 */
export const ALL_PLATFORMS: PlatformOrderFilter = { platform: '', startDate: '', endDate: '' }

interface PlatformFilterProps {
  platforms: readonly PlatformDescriptor[]
  filters: PlatformOrderFilter
  onChange: (filters: PlatformOrderFilter) => void
}

/**
 * Each change is merged into a copy, so new dates keep the platform and a new platform keeps the
 * dates.
 */
export const PlatformFilter = ({ platforms, filters, onChange }: PlatformFilterProps) => (
  <div className="mb-4 flex flex-wrap gap-3">
    <PeriodFilter
      list={{ filters, setFilters: changed => onChange({ ...filters, ...changed }) }}
      type={{
        label: 'Platform',
        options: platforms.map(({ platform, name }) => ({ value: String(platform), label: name })),
        value: filters.platform,
        onChange: platform => onChange({ ...filters, platform }),
      }}
    />
  </div>
)
