/*
 * Starts and stops Electron's power-save blocker and keeps its id in the shared `host`, where -1
 * means none. Both directions ask `isHeld` first, so repeating a call does nothing more.
 */
import { powerSaveBlocker } from 'electron'
import { attempt } from './attempt'
import { host } from './hostState'

/** While the page's order alarm is on, the computer may turn its display off but not sleep. */
export function setKeepAwake(on: boolean) {
  if (on) startPowerSaveBlocker()
  else stopPowerSaveBlocker()
}

function startPowerSaveBlocker() {
  attempt('Uyku engeli başlatılamadı', () => {
    // A second start would overwrite the first blocker's id, and nothing could stop that one
    // afterwards.
    if (isHeld()) return
    host.powerSaveBlockerId = powerSaveBlocker.start('prevent-app-suspension')
    console.log('[Main] Uyku engeli başladı:', host.powerSaveBlockerId)
  })
}

export function stopPowerSaveBlocker() {
  attempt('Uyku engeli kaldırılamadı', () => {
    if (!isHeld()) return
    powerSaveBlocker.stop(host.powerSaveBlockerId)
    console.log('[Main] Uyku engeli kalktı')
  })
  host.powerSaveBlockerId = -1
}

const isHeld = () => host.powerSaveBlockerId !== -1 && powerSaveBlocker.isStarted(host.powerSaveBlockerId)
