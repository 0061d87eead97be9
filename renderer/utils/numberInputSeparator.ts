import { installOnce } from './installOnce'

declare global {
  interface Navigator {
    userAgentData?: { brands: { brand: string }[] }
  }
}

const isChromium = () =>
  navigator.userAgentData?.brands.some(({ brand }) => brand === 'Chromium') ?? /Chrome\/\d/.test(navigator.userAgent)

/** Unless given, `locale` is the page's own, which number fields use too. */
export function localeDecimalSeparator(locale?: string): '.' | ',' | undefined {
  const separator = new Intl.NumberFormat(locale).formatToParts(1.5).find(({ type }) => type === 'decimal')?.value
  return separator === '.' || separator === ',' ? separator : undefined
}

const isEditableNumberField = (target: EventTarget | null) =>
  target instanceof HTMLInputElement && target.type === 'number' && !target.readOnly && !target.disabled

const isPlainKey = (event: KeyboardEvent) =>
  // 229: the key belongs to an input method that is composing a character.
  !event.defaultPrevented &&
  !(event.ctrlKey || event.metaKey || event.altKey || event.isComposing || event.keyCode === 229)

/** Number fields accept only their locale's decimal separator. With this fix the key for the other one works too. */
export function installNumberInputSeparatorFix(locale?: string): () => void {
  const warning = '[numberInputSeparator] kurulamadı:'
  return installOnce(window, 'korvanta.numberInputSeparatorFix', warning, () => {
    const separator = isChromium() ? localeDecimalSeparator(locale) : undefined
    const onKeyDown = (event: KeyboardEvent) => {
      const isOther = (event.key === '.' || event.key === ',') && event.key !== separator
      if (!separator || !isOther || !isPlainKey(event) || !isEditableNumberField(event.target)) return
      // Deprecated, but the only way that keeps the field's undo history and its input events.
      if (document.execCommand('insertText', false, separator)) event.preventDefault()
    }
    window.addEventListener('keydown', onKeyDown, { capture: true })
    return () => window.removeEventListener('keydown', onKeyDown, { capture: true })
  })
}
