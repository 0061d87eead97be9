import { onSessionReset } from '@/services/session'

interface CargoChoice {
  /** One of the marketplace's own carriers. */
  cargoCompanyId: number
  /** Whole days, at least one. */
  deliveryDuration: number
}

/** By connection id, until the user signs out: a later export starts with the carrier that was chosen before. */
export const exportCargoChoices = new Map<string, CargoChoice>()
onSessionReset(() => exportCargoChoices.clear())

export const USUAL_DAYS = '3'

/** Reads the chosen carrier and the typed days. Fractions of a day are cut off. */
export function readCargoChoice(companyId: string, days: string): CargoChoice | { refusal: string } {
  if (!companyId) return { refusal: 'Lütfen bir kargo firması seçin.' }
  const deliveryDuration = Number.parseInt(days, 10)
  if (!(deliveryDuration >= 1)) return { refusal: 'Geçerli bir teslim süresi (gün) girin.' }
  return { cargoCompanyId: Number(companyId), deliveryDuration }
}
