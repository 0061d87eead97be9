import type { RentalExtra } from '@/services/api/rentacar'
import { ExtraPricingModel } from '@/services/enums/rentacar'
import { formatLocalTime } from '@/utils/localTimes'
import { formatTlPlain } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'

/** "10 %" or "90 TL" */
export const extraPriceText = ({ price, pricingModel }: RentalExtra) =>
  pricingModel === ExtraPricingModel.Percentage ? `${formatNumber(price, [0, 2])} %` : formatTlPlain(price)

/** "5 Mar 2026". A text that isn't a date is returned unchanged. */
export const formatRentalDate = (text: string | null | undefined) => formatLocalTime(text, 'd MMM yyyy', text || '-')

/** "5 Mar 2026 10:00" */
export const formatRentalDateTime = (text: string | null | undefined) =>
  formatLocalTime(text, 'd MMM yyyy HH:mm', text || '-')
