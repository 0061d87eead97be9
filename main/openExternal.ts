import { shell } from 'electron'

/** Hands a checked address to the program that the system has for it. */
export async function openExternal(url: string, failure: string) {
  try {
    await shell.openExternal(url)
    return true
  } catch (error) {
    console.error(`[Main] ${failure}:`, error)
    return false
  }
}
