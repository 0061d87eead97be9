import type { RentalExtra } from '@/services/api/rentacar'
import { ExtraPricingModel } from '@/services/enums/rentacar'
import { formatLocalTime } from '@/utils/localTimes'

/** 12.5 as "12.5 TL": this area writes amounts as they are, except in the gallery. */
export const plainTl = (value: number | null | undefined) => `${value ?? 0} TL`

/** "10 %" or "90 TL" */
export const extraPriceText = ({ price, pricingModel }: RentalExtra) =>
  pricingModel === ExtraPricingModel.Percentage ? `${price} %` : plainTl(price)

/** "5 Mar 2026". What is no date stays as it came. */
export const formatRentalDate = (text: string | null | undefined) => formatLocalTime(text, 'd MMM yyyy', text || '-')

/** "5 Mar 2026 10:00" */
export const formatRentalDateTime = (text: string | null | undefined) =>
  formatLocalTime(text, 'd MMM yyyy HH:mm', text || '-')
