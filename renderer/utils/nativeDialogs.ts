import type { DesktopBridge, RefocusRequest } from '@bridge/operations'
import { installOnce } from './installOnce'

// After a blocking dialog the window can look focused while keys no longer reach the page. The host can give them back.

const NATIVE_DIALOG_NAMES = ['alert', 'confirm', 'prompt'] as const
const NON_TEXT_INPUT_TYPES = new Set('button submit reset checkbox radio file image range color hidden'.split(' '))
const POINTER_REFOCUS_DELAY_MS = 120
const POINTER_REFOCUS_COOLDOWN_MS = 1000

type Refocus = (reason: RefocusRequest['reason']) => void

function wrapDialog(name: (typeof NATIVE_DIALOG_NAMES)[number], refocus: Refocus): () => void {
  const dialog: (...args: never[]) => unknown = window[name]
  const wrapper = (...args: never[]) => {
    const answer = dialog.apply(window, args)
    refocus('dialog')
    return answer
  }
  Reflect.set(window, name, wrapper)
  return () => {
    if (Reflect.get(window, name) === wrapper) Reflect.set(window, name, dialog)
  }
}

/** Whether the user who presses on this element is about to type or choose. */
function isEditableFieldTarget(target: EventTarget | null): boolean {
  const field = target instanceof Element && target.closest('input, textarea, select, [contenteditable]')
  if (field instanceof HTMLSelectElement) return !field.disabled
  if (field instanceof HTMLTextAreaElement) return !field.disabled && !field.readOnly
  if (field instanceof HTMLInputElement) {
    return !field.disabled && !field.readOnly && !NON_TEXT_INPUT_TYPES.has(field.type)
  }
  return field instanceof HTMLElement && field.isContentEditable
}

/** Safety net: asks for the focus if the user presses on a field and the page still has none a moment later. */
function installPointerFocusRepair(refocus: Refocus): () => void {
  let pending = 0
  let lastRequestAt = Number.NEGATIVE_INFINITY
  const check = () => {
    pending = 0
    if (document.hasFocus()) return
    lastRequestAt = Date.now()
    refocus('pointer')
  }
  const onPress = ({ target }: Event) => {
    const cooling = Date.now() - lastRequestAt < POINTER_REFOCUS_COOLDOWN_MS
    if (pending || cooling || document.hasFocus() || !isEditableFieldTarget(target)) return
    pending = window.setTimeout(check, POINTER_REFOCUS_DELAY_MS)
  }
  document.addEventListener('pointerdown', onPress, { capture: true, passive: true })
  return () => {
    document.removeEventListener('pointerdown', onPress, { capture: true })
    window.clearTimeout(pending)
  }
}

/** Without the host (an ordinary browser) nothing is touched. */
export function installNativeDialogFocusFix(
  bridge: Pick<Partial<DesktopBridge>, 'refocus'> | undefined = window.desktopBridge,
): () => void {
  const ask = bridge?.refocus
  if (!ask) return () => {}
  const refocus: Refocus = async reason => {
    // The host decides whether to refocus. If the request fails, the page is no worse off than before.
    await ask({ reason, pageHasFocus: document.hasFocus() }).catch(() => {})
  }
  return installOnce(window, 'korvanta.nativeDialogFocusFix', '[nativeDialogs] odak onarımı kurulamadı:', () => {
    const removals = [...NATIVE_DIALOG_NAMES.map(name => wrapDialog(name, refocus)), installPointerFocusRepair(refocus)]
    return () => {
      for (const remove of removals) remove()
    }
  })
}
