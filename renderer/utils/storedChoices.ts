import { readLocal } from './localStore'

/** A choice that this computer remembers, such as the tab last opened. Null if it isn't `allowed` any more. */
export function readStoredChoice<Choice extends string>(key: string, allowed: readonly Choice[]): Choice | null {
  const stored = readLocal(key)
  return allowed.find(choice => choice === stored) ?? null
}
