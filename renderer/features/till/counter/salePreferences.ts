import { useQuery } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { type PosLayoutSettings, posLayoutQuery } from '@/services/api/restoPosSettings'
import { writeLocal } from '@/utils/localStore'
import { readStoredChoice } from '@/utils/storedChoices'
import { POS_SORT_MODES, type PosSortMode } from './saleTiles'

/** Local storage keys of this computer's choices for the sale screen. */
const POS_SORT_MODE_KEY = 'resto-pos-sort-mode'
const POS_PRINT_RECEIPT_KEY = 'resto-pos-print-receipt'

const DEFAULT_POS_LAYOUT_SETTINGS: PosLayoutSettings = {
  showCustomer: true,
  showWarehouse: true,
  showTableNo: true,
  showTotal: true,
  showPaymentMethod: true,
  showSendToKitchen: true,
  showSendToCashier: true,
  showQuickSale: true,
  receiptOpenDefault: true,
  productSort: 'alphabetical',
}

const SORT_MODES = {
  alphabetical: 'alpha',
  price_asc: 'price-asc',
  price_desc: 'price-desc',
} satisfies Record<PosLayoutSettings['productSort'], PosSortMode>

/** How the sale screen looks and sorts. It starts from the restaurant's settings, and the user may choose otherwise. */
export function useSalePreferences(isRestaurant: boolean) {
  const { data } = useQuery({ ...posLayoutQuery(), enabled: isRestaurant })
  const stored = isRestaurant ? data : undefined
  const [sortMode, setSortMode] = useState<PosSortMode>(
    () => readStoredChoice(POS_SORT_MODE_KEY, POS_SORT_MODES) ?? 'alpha',
  )
  const [printsReceipt, setPrintsReceipt] = useState(() => readStoredChoice(POS_PRINT_RECEIPT_KEY, ['true']) !== null)
  useEffect(() => writeLocal(POS_SORT_MODE_KEY, sortMode), [sortMode])
  useEffect(() => writeLocal(POS_PRINT_RECEIPT_KEY, String(printsReceipt)), [printsReceipt])

  const startFrom = (settings: PosLayoutSettings) => {
    setPrintsReceipt(settings.receiptOpenDefault)
    setSortMode(SORT_MODES[settings.productSort] ?? 'alpha')
  }
  const [first] = useState({ sortMode, printsReceipt })
  const [hasStarted, setStarted] = useState(false)
  if (stored && !hasStarted) {
    setStarted(true)
    // A choice that was made before the settings arrived stays.
    if (printsReceipt === first.printsReceipt) setPrintsReceipt(stored.receiptOpenDefault)
    if (sortMode === first.sortMode) setSortMode(SORT_MODES[stored.productSort] ?? 'alpha')
  }

  return {
    layout: stored ?? DEFAULT_POS_LAYOUT_SETTINGS,
    sortMode,
    setSortMode,
    printsReceipt,
    setPrintsReceipt,
    startFrom,
  }
}

export type SalePreferences = ReturnType<typeof useSalePreferences>
