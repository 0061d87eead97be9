/*
 * Chooses the adapter for a register from its settings first and from its brand's protocol family
 * second. When nothing fits, the caller gets a `reason` to show instead of an exception, and tells
 * the two apart by whether `adapter` is set.
 */
import { type FiscalRegisterSetting, INTEGRATION_MODE } from '@bridge/fiscal'
import { findBrand } from '../brandRegistry'
import type { IFiscalAdapter } from './fiscalAdapter'
import { genericGmp3Adapter } from './genericGmp3Adapter'
import { manualAdapter } from './manualAdapter'
import { createSidecarAdapter } from './sidecarFiscalAdapter'
import { simulatorAdapter } from './simulatorAdapter'

/** Makers that have an adapter of their own. */
const BRAND_ADAPTERS: Partial<Record<string, IFiscalAdapter>> = {
  hugin: createSidecarAdapter('hugin'),
  beko: createSidecarAdapter('beko'),
}

/** The adapter that drives a register, or the reason why none can. */
export function resolveAdapter({
  brand,
  integrationMode,
  useSimulator,
}: FiscalRegisterSetting): { adapter: IFiscalAdapter } | { adapter?: undefined; reason: string } {
  if (useSimulator) return { adapter: simulatorAdapter }
  // Decided before the brand is looked up, so a register of an unknown brand still works in manual
  // mode.
  if (integrationMode === INTEGRATION_MODE.manual) return { adapter: manualAdapter }
  const row = findBrand(brand)
  if (!row) return { reason: `Bilinmeyen marka: "${brand}". Manuel mod kullanın veya markayı registry'ye ekleyin.` }
  // There is no default: a new protocol family without a case here fails to compile.
  switch (row.protocolFamily) {
    case 'SIMULATOR':
      return { adapter: simulatorAdapter }
    case 'MANUAL':
      return { adapter: manualAdapter }
    case 'GMP3':
      // The row's key decides: 'hugin' gets its sidecar adapter, a key without an entry gets the
      // generic one.
      return { adapter: BRAND_ADAPTERS[row.key] ?? genericGmp3Adapter }
    case 'UNKNOWN':
      return {
        reason: `${row.displayName}: protokol doğrulanmadı. Manuel mod önerilir (entegre mod için üretici protokolü gerekli).`,
      }
  }
}
