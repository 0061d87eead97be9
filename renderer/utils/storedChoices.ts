// Small choices that belong to this computer, such as the tab last opened. Losing one does no harm.

export function readStoredChoice<Choice extends string>(key: string, allowed: readonly Choice[]): Choice | null {
  try {
    const stored = localStorage.getItem(key)
    return allowed.find(choice => choice === stored) ?? null
  } catch {
    return null
  }
}

export function storeChoice(key: string, choice: string): void {
  try {
    localStorage.setItem(key, choice)
  } catch {
    // The storage is full or switched off.
  }
}
