import type { SettingsCard, SettingsGroup } from './cards/card'

/** "ŞİFRE" finds "Şifre": letters without their marks, in any case. */
const fold = (text: string) =>
  text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '').replaceAll('ı', 'i').replace(/\s+/g, ' ').trim()

/** The words that a card must contain, all of them. Each may be part of a longer word. */
export const searchWords = (text: string) => fold(text).split(' ').filter(Boolean)

type SearchedCard = Pick<SettingsCard, 'label' | 'description' | 'keywords'>

/** A word of the group's title finds the whole group. */
export function matchesSettingsSearch(words: readonly string[], card: SearchedCard, groupTitle: string) {
  const searched = fold([groupTitle, card.label, card.description, card.keywords].join(' '))
  return words.every(word => searched.includes(word))
}

/** Groups without a matching card are left out. */
export const filterSettings = (groups: readonly SettingsGroup[], words: readonly string[]): SettingsGroup[] =>
  groups
    .map(({ title, cards }) => ({ title, cards: cards.filter(card => matchesSettingsSearch(words, card, title)) }))
    .filter(({ cards }) => cards.length > 0)

/** For users of screen readers, who can't see cards disappear. */
export function settingsSearchStatusText(words: readonly string[], found: number) {
  if (words.length === 0) return ''
  return found > 0 ? `${found} ayar bulundu` : 'Sonuç bulunamadı'
}
