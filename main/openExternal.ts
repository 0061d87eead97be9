import { shell } from 'electron'

/** Opens an address in the system's default program. The caller must have checked the address. */
export async function openExternal(url: string, failure: string) {
  try {
    await shell.openExternal(url)
    return true
  } catch (error) {
    console.error(`[Main] ${failure}:`, error)
    return false
  }
}
