import { writeLocal } from '@/utils/localStore'
import { readStoredChoice } from '@/utils/storedChoices'

type RestaurantTab = 'courier' | 'tables'
const TABS = ['courier', 'tables'] as const

/**
 * A quick restaurant always opens its tables first. Other restaurants open the board that was last chosen on this
 * computer.
 */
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

/** The courier tab holds the board of package orders, which only the owner sees. */
export const canShowCourierTab = (isOwner: boolean, moduleKeys: ReadonlySet<string>) =>
  isOwner && moduleKeys.has('courier')

export const effectiveRestaurantTab = (isCourierShown: boolean, chosen: RestaurantTab): RestaurantTab =>
  isCourierShown ? chosen : 'tables'
