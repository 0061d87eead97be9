interface Item {
  id: string
}

/** Changes one record of a list that a screen shows; a list without it stays the same object. */
export function patchPagedItem<T extends Item, List extends { items?: readonly T[] | null }>(
  list: List,
  change: Partial<T> & Item,
): List {
  const { items } = list
  if (!items?.some(({ id }) => id === change.id)) return list
  return { ...list, items: items.map(item => (item.id === change.id ? { ...item, ...change } : item)) }
}

/** The same for the latest calls on a business's card. */
export function patchRecentCall<T extends Item, Card extends { recentCalls?: { items?: readonly T[] | null } | null }>(
  card: Card,
  change: Partial<T> & Item,
): Card {
  if (!card.recentCalls) return card
  const recentCalls = patchPagedItem(card.recentCalls, change)
  return recentCalls === card.recentCalls ? card : { ...card, recentCalls }
}
