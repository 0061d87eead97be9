import { installOnce } from '@/utils/installOnce'
import { topLayer } from './floating'
import { focusQuietly } from './focusQuietly'
import { readTypedDate } from './typedDate'

// A barcode scanner types a code and Enter or Tab, wherever the focus is. That must neither press a button nor change a
// number.

/** The shortest barcode on goods. */
const MIN_CODE_LENGTH = 8
/** The longest pause between two keys of a scanner. People type more slowly. */
const MAX_PAUSE_MS = 80
/** Scanners end a code with one Tab, and a user in a hurry may press it twice. A barcode can hold any number of them. */
const MOST_TABS = 2

/** Scanners press these for capital letters, or to type each character as an Alt code. */
const MODIFIERS = ['Shift', 'CapsLock', 'NumLock', 'Alt', 'AltGraph', 'Control']

const endsCode = (key: string) => key === 'Enter' || key === 'Tab'

/** Fields of the kit for amounts, dates and times have this input mode. */
const NUMBER_OR_DATE = 'input:is([type="number"], [inputmode="decimal"])'

/** Replaces the content, and reports it as typed. */
function fill(field: HTMLInputElement, text: string) {
  // After `field.value = text`, React would take the text for its own and ignore the event.
  Reflect.set(HTMLInputElement.prototype, 'value', text, field)
  field.dispatchEvent(new Event('input', { bubbles: true }))
}

function findSearch() {
  const dialog = topLayer()?.element
  return [...document.querySelectorAll<HTMLInputElement>('input[type="search"]')].find(
    field => field.checkVisibility() && (dialog ? dialog.contains(field) : field.closest('main')),
  )
}

/**
 * Moves a scanned code into the search of the open dialog or page, or ignores it where there is none. A field for text
 * keeps the code, and gets Enter too.
 */
export function installScanGuard(): () => void {
  return installOnce(window, 'korvanta.scanGuard', '[scans] kurulamadı:', () => {
    let code = ''
    let last = { key: '', at: 0 }
    /** The number and date fields that got keys since the last pause, with their contents before these keys. */
    const before = new Map<HTMLInputElement, string>()
    /** Number of Tabs since the last pause. */
    let tabs = 0

    const readKey = (event: KeyboardEvent) => {
      const { repeat, target, timeStamp } = event
      // Without Num Lock, the 6 of an Alt code is called ArrowRight.
      const key = (event.altKey && /^Numpad(\d)$/.exec(event.code)?.[1]) || event.key
      if (!(target instanceof HTMLElement)) return
      // A scanner with a memory sends the next code at once.
      const isNextCode = endsCode(last.key) && !endsCode(key)
      // The event's own time: on a busy page, keys arrive late and all at once.
      const isAfterPause = timeStamp - last.at > MAX_PAUSE_MS
      if (repeat || isNextCode || isAfterPause) code = ''
      if (isAfterPause) {
        tabs = 0
        before.clear()
      }
      const field = target instanceof HTMLInputElement && target.matches(NUMBER_OR_DATE) ? target : undefined
      if (field && !before.has(field)) before.set(field, field.value)
      last = { key, at: timeStamp }
      if (MODIFIERS.includes(key)) return
      if (key === 'Tab' && !repeat && ++tabs > MOST_TABS) {
        event.preventDefault()
        event.stopImmediatePropagation()
      }
      if (key.length === 1) {
        // Inside a code, a space would press the focused button. In a select it belongs to an option's name.
        if (code && key === ' ' && !target.matches(':read-write, select')) event.preventDefault()
        code += key
        return
      }
      // A date isn't taken for a code: on a busy computer, its keys may arrive as fast as those of a scanner. In a
      // field for date and time, the time may still be missing.
      const isDate = field?.matches('[data-date]') && readTypedDate('datetime-local', field.value, 'T00:00')
      const scanned = endsCode(key) && code.length >= MIN_CODE_LENGTH && !isDate ? code : ''
      // Some scanners end a code with two of these keys.
      code = scanned
      if (!scanned) return
      for (const [number, text] of before) fill(number, text)
      if (!field && target.matches(':read-write')) return
      event.preventDefault()
      event.stopImmediatePropagation()
      const search = findSearch()
      if (!search) return
      fill(search, scanned)
      focusQuietly(search)
      search.select()
    }
    // On a busy page, a finger's tap arrives after the keys that followed it. If the tap then empties the search, or
    // focuses it only now, the search gets these keys again.
    const keepCode = ({ timeStamp }: MouseEvent) => {
      const search = document.querySelector<HTMLInputElement>('input[type="search"]:focus')
      if (timeStamp >= last.at || !search || search.value.includes(code)) return
      fill(search, code)
      if (endsCode(last.key)) search.select()
    }
    const remove = new AbortController()
    window.addEventListener('keydown', readKey, { capture: true, signal: remove.signal })
    window.addEventListener('click', keepCode, { signal: remove.signal })
    return () => remove.abort()
  })
}
