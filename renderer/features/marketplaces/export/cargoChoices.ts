import { onSessionReset } from '@/services/session'

interface CargoChoice {
  /** One of the marketplace's own carriers. */
  cargoCompanyId: number
  /** Whole days, at least one. */
  deliveryDuration: number
}

/** By connection, for as long as the program runs: what was sent once is sent again with the same carrier. */
export const exportCargoChoices = new Map<string, CargoChoice>()
onSessionReset(() => exportCargoChoices.clear())

export const USUAL_DAYS = '3'

/** What was typed as days; a fraction of one counts for nothing. */
export function readCargoChoice(companyId: string, days: string): CargoChoice | { refusal: string } {
  if (!companyId) return { refusal: 'Lütfen bir kargo firması seçin.' }
  const deliveryDuration = Number.parseInt(days, 10)
  if (!(deliveryDuration >= 1)) return { refusal: 'Geçerli bir teslim süresi (gün) girin.' }
  return { cargoCompanyId: Number(companyId), deliveryDuration }
}
