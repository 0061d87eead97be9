/*
 * Checks which restaurant tab opens for a given theme, stored choice, owner flag and set of
 * modules, and that only the ordinary restaurant theme remembers a choice.
 */
import { expect, test } from 'vitest'
import { canShowCourierTab, effectiveRestaurantTab, initialRestaurantTab, storeRestaurantTab } from './restaurantTabs'

const KEY = 'modeDashboardTab:restaurant'
const courier = new Set(['courier'])

// An unknown stored value such as mutfak falls back to the theme's first tab. A stored courier
// doesn't help a user who isn't the owner.
test.each([
  ['restaurant', null, true, courier, 'courier'],
  ['restaurant', 'tables', true, courier, 'tables'],
  ['restaurant', 'mutfak', true, courier, 'courier'],
  ['restaurant', 'courier', false, courier, 'tables'],
  ['restaurant', null, true, new Set<string>(), 'tables'],
  ['quick_restaurant', 'courier', true, courier, 'tables'],
])('%s with %s stored, owner %s: %s', (theme, stored, isOwner, modules, tab) => {
  // The cases share localStorage, so a case without a stored tab must remove what the previous one
  // left.
  if (stored) localStorage.setItem(KEY, stored)
  else localStorage.removeItem(KEY)
  expect(effectiveRestaurantTab(canShowCourierTab(isOwner, modules), initialRestaurantTab(theme))).toBe(tab)
})

test('a quick restaurant doesn’t remember the last opened tab', () => {
  localStorage.removeItem(KEY)
  storeRestaurantTab('quick_restaurant', 'courier')
  expect(localStorage.getItem(KEY)).toBeNull()
  storeRestaurantTab('restaurant', 'tables')
  expect(initialRestaurantTab('restaurant')).toBe('tables')
})
