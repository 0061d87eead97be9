import { readLocal } from './localStore'

/** A choice that this computer remembers under a key, such as the tab last opened; null for what is no longer offered. */
export function readStoredChoice<Choice extends string>(key: string, allowed: readonly Choice[]): Choice | null {
  const stored = readLocal(key)
  return allowed.find(choice => choice === stored) ?? null
}
