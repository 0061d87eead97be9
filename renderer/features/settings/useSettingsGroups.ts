import type { SettingsGroup } from './cards/card'
import { useDataCards } from './cards/useDataCards'
import { useFeatureGroups } from './cards/useFeatureGroups'
import { useGeneralCards } from './cards/useGeneralCards'
import { useLoyaltyCards } from './cards/useLoyaltyCards'
import { useOnlineCards } from './cards/useOnlineCards'
import { useOrderCards } from './cards/useOrderCards'

/** Every setting of the business that the user may see. */
export const useSettingsGroups = (): SettingsGroup[] => [
  { title: 'Genel Ayarlar', cards: useGeneralCards() },
  { title: 'Müşteri İlişkileri', cards: useLoyaltyCards() },
  { title: 'Online Satış & Randevu', cards: useOnlineCards() },
  ...useFeatureGroups(),
  { title: 'Sipariş & Resto', cards: useOrderCards() },
  { title: 'Veri Yönetimi', cards: useDataCards() },
]
