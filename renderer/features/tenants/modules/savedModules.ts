/*
 * Turns the server's answer to saving a mode's modules into toasts. One function builds the
 * messages as plain data, which tests can compare, and the other shows them in the same order.
 */
import { toast } from 'react-hot-toast'
import type { ModeModulesSaveResult } from '@/services/api/tenants'

interface Message {
  /**
   * Also the name of the `toast` method that shows the message, so a new kind needs a method of
   * that name.
   */
  kind: 'success' | 'error'
  text: string
  /** Undefined for the usual duration. */
  durationMs?: number
}

/** The messages about the result of saving a mode's modules. */
export function savedModulesMessages(
  { enabledModuleKeys = [], globallyHiddenKeys = [], alignmentFailed, alignmentFailedKeys = [] }: ModeModulesSaveResult,
  count: number,
): Message[] {
  // Gets exactly one message about the save itself, then perhaps one about hidden modules, so it
  // is never returned empty.
  const messages: Message[] = []
  // Failure goes before the enabled keys: an answer that has both gives only the error, and the
  // enabled keys aren't mentioned.
  if (alignmentFailed) {
    // Ends the first sentence of the text below, either with a full stop or with the keys, as in
    // ": pos, cargo".
    const failed = alignmentFailedKeys.length > 0 ? `: ${alignmentFailedKeys.join(', ')}` : '.'
    messages.push({
      kind: 'error',
      text: `${count} modül mod kaydına yazıldı ANCAK işletmede etkinleştirilemedi${failed} Bu modüller EXE/panelde GÖRÜNMEYECEK. Tekrar "Kaydet" deneyin; sorun sürerse işletmenin modül ayarları tablosunu kontrol edin.`,
      durationMs: 12_000,
    })
  } else if (enabledModuleKeys.length > 0) {
    messages.push({
      kind: 'success',
      text: `${count} modül kaydedildi; ${enabledModuleKeys.length}'si işletmede kapalıydı, otomatik etkinleştirildi.`,
      durationMs: 6000,
    })
  } else messages.push({ kind: 'success', text: `${count} modül kaydedildi` })
  // Stands apart from the branches above, because hidden modules can accompany a success as well
  // as a failure.
  if (globallyHiddenKeys.length > 0)
    messages.push({
      kind: 'error',
      text: `Şu modüller global olarak gizli olduğu için gösterilemez: ${globallyHiddenKeys.join(', ')}. Modül Ayarları'ndan (global görünürlük) açılmaları gerekir.`,
      durationMs: 10_000,
    })
  return messages
}

export function reportModeModulesSaved(answer: ModeModulesSaveResult, count: number) {
  for (const { kind, text, durationMs } of savedModulesMessages(answer, count))
    toast[kind](text, { duration: durationMs })
}
