import { writeLocal } from '@/utils/localStore'
import { readStoredChoice } from '@/utils/storedChoices'

type RestaurantTab = 'courier' | 'tables'
const TABS = ['courier', 'tables'] as const

/** A quick restaurant opens on its tables every time; others remember on this computer what was chosen last. */
const restaurantTabConfig = (themeKey: string): { first: RestaurantTab; storedAs?: string } =>
  themeKey === 'quick_restaurant' ? { first: 'tables' } : { first: 'courier', storedAs: 'modeDashboardTab:restaurant' }

export function initialRestaurantTab(themeKey: string): RestaurantTab {
  const { first, storedAs } = restaurantTabConfig(themeKey)
  return (storedAs && readStoredChoice(storedAs, TABS)) || first
}

export function storeRestaurantTab(themeKey: string, tab: RestaurantTab) {
  const { storedAs } = restaurantTabConfig(themeKey)
  if (storedAs) writeLocal(storedAs, tab)
}

/** Staff take package orders on no board of their own. */
export const canShowCourierTab = (isOwner: boolean, moduleKeys: ReadonlySet<string>) =>
  isOwner && moduleKeys.has('courier')

export const effectiveRestaurantTab = (isCourierShown: boolean, chosen: RestaurantTab): RestaurantTab =>
  isCourierShown ? chosen : 'tables'
