import { mkdirSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { attempt } from './attempt'

/** Writes a file whole or not at all, also in a power cut. */
export function writeAtomically(path: string, text: string): boolean {
  const temporary = `${path}.tmp`
  try {
    mkdirSync(dirname(path), { recursive: true })
    writeFileSync(temporary, text, { flush: true })
    renameSync(temporary, path)
    return true
  } catch (error) {
    console.error(`[Main] ${path} yazılamadı:`, error)
    attempt('Geçici dosya silinemedi', () => rmSync(temporary, { force: true }))
    return false
  }
}
