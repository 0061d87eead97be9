import { CalendarDays, Clock } from 'lucide-react'
import {
  type ComponentProps,
  type KeyboardEvent,
  type MouseEvent,
  type Ref,
  useCallback,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import toast from 'react-hot-toast'
import { IconButton } from './Button'
import type { InputLook } from './inputStyle'
import { TextInput } from './TextInput'
import { type DateLooks, type DateType, isUnfinished, lacksYear, readTypedDate, stepDate, writeDate } from './typedDate'

/** Screens send a request for every date that is reported, so a date is reported only after a pause in typing. */
const PAUSE_MS = 400

const TEXTS = {
  date: { placeholder: 'gg.aa.yyyy', fault: 'Geçerli bir tarih girin.' },
  'datetime-local': { placeholder: 'gg.aa.yyyy --:--', fault: 'Geçerli bir tarih ve saat girin.' },
  time: { placeholder: '--:--', fault: 'Geçerli bir saat girin.' },
} satisfies Record<DateType, unknown>

/** Replaces the whole text as if the new one was typed: deprecated, but the only way that Ctrl+Z can take back. */
function retype(field: HTMLInputElement, text: string) {
  field.select()
  document.execCommand('insertText', false, text)
}

const partAtCaret = ({ value, selectionStart }: HTMLInputElement) =>
  value.slice(0, selectionStart ?? 0).includes(' ') ? 'time' : 'day'

function selectPart(field: HTMLInputElement, part: 'day' | 'time') {
  const [first = ''] = field.value.split(' ')
  if (part === 'day') field.setSelectionRange(0, first.length)
  // A field for times holds no day.
  else field.setSelectionRange(field.value.indexOf(' ') + 1, field.value.length)
}

/** Selects the text, so that the next digits replace it. In "5.1.", places the caret where the year is missing. */
function awaitDigits(field: HTMLInputElement) {
  const [dayAndMonth] = /^\d+\.\d+\.(?= |$)/.exec(field.value) ?? []
  if (dayAndMonth) field.setSelectionRange(dayAndMonth.length, dayAndMonth.length)
  else field.select()
}

/**
 * Opens the browser's own calendar. It belongs to a hidden field that exists only while the text field has the focus:
 * otherwise forms, dialogs and their keys would find a second field.
 */
function openCalendar(field: HTMLInputElement, type: DateType) {
  field.focus()
  const hidden = document.createElement('input')
  Object.assign(hidden, { type, min: field.min, max: field.max, tabIndex: -1 })
  hidden.value = readTypedDate(type, field.value) ?? ''
  hidden.className = 'pointer-events-none absolute inset-0 opacity-0'
  hidden.dataset.losesNothing = ''
  hidden.addEventListener('input', () => retype(field, writeDate(hidden.value)))
  field.addEventListener('blur', () => hidden.remove(), { once: true })
  field.before(hidden)
  // Without a layout, the calendar would open in the window's corner.
  hidden.getBoundingClientRect()
  hidden.showPicker()
}

function rangeFault(date: string, min?: string, max?: string) {
  if (date && min && date < min) return `En erken ${writeDate(min)} olabilir.`
  if (date && max && date > max) return `En geç ${writeDate(max)} olabilir.`
  return ''
}

interface Typing {
  text: string
  /** The field's value before the typing. */
  before: string
  /** The field's value at the last key: a date may be reported while the user types on. */
  over: string
}

interface DateInputProps extends Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange' | 'ref'>, InputLook {
  type?: DateType
  /** In ISO form, like `min`, `max` and the reported dates. */
  value: string
  onValueChange: (value: string) => void
  min?: string
  max?: string
  /** Decides the year of a date that is typed without it. If missing, the field asks for a year that isn't clear. */
  looks?: DateLooks
  ref?: Ref<Pick<HTMLInputElement, 'showPicker'>>
}

/**
 * Reports only complete dates and times. In a form, any other text stays and keeps the form from being sent, as does a
 * date outside `min` and `max`; elsewhere the field returns to its `value`.
 */
export function DateInput({
  type = 'date',
  value,
  onValueChange,
  min,
  max,
  looks,
  className = '',
  disabled,
  onBlur,
  onKeyDown,
  ref,
  ...rest
}: DateInputProps) {
  const input = useRef<HTMLInputElement>(null)
  const showPicker = useCallback(() => input.current && openCalendar(input.current, type), [type])
  useImperativeHandle(ref, () => ({ showPicker }), [showPicker])
  const [typing, setTyping] = useState<Typing | null>(null)
  const reading = typing ? readTypedDate(type, typing.text, typing.before, looks) : value
  const asksYear = lacksYear(reading)
  const date = asksYear ? undefined : reading
  // A value that comes from the screen replaces the typed text.
  if (typing && value !== typing.over && value !== date) setTyping(null)
  const fault = asksYear ? 'Yılı da yazın.' : date === undefined ? TEXTS[type].fault : rangeFault(date, min, max)
  useLayoutEffect(() => input.current?.setCustomValidity(fault), [fault])

  const report = () => {
    if (date !== undefined && date !== value) onValueChange(date)
    // Many fields outside a form have no place for a message below them, so a toast asks for the year.
    if (asksYear && !input.current?.form) toast(`${typing?.text} için yılı da yazın.`, { id: 'date-year' })
  }
  // Another field may have changed during the pause, so this calls the `onValueChange` of the latest render.
  const reportAfterPause = useEffectEvent(() => {
    if (typing && !isUnfinished(typing.text)) report()
  })
  const text = typing?.text
  useEffect(() => {
    if (text === undefined) return
    const pause = setTimeout(() => reportAfterPause(), PAUSE_MS)
    return () => clearTimeout(pause)
  }, [text])
  const finish = (field: HTMLInputElement) => {
    if (!typing) return
    report()
    if (reading === undefined && field.form) return
    // In a form, "5.1." stays until its year is typed.
    const kept = asksYear && field.form ? reading : undefined
    const text = writeDate(kept ?? date ?? value)
    setTyping(kept ? { ...typing, text } : null)
    // If the text only changed with the next render, it would no longer be selected after Enter.
    field.value = text
  }

  const isPressed = useRef(false)
  /** Selects the pressed day or time, so that typing replaces it. In a half-typed text, the press places the caret. */
  const selectPressed = (field: HTMLInputElement) => {
    const isWhole = date !== undefined && field.value === writeDate(date)
    if (isPressed.current && isWhole && field.selectionStart === field.selectionEnd)
      selectPart(field, partAtCaret(field))
    isPressed.current = false
  }
  /** The browser places the caret only after the event. */
  const onPress = ({ currentTarget: field }: MouseEvent<HTMLInputElement>) => {
    isPressed.current = true
    setTimeout(() => selectPressed(field))
  }

  const onOwnKey = (event: KeyboardEvent<HTMLInputElement>) => {
    const { key, shiftKey, currentTarget: field } = event
    // On a busy computer, a key comes before the timer.
    selectPressed(field)
    const part = type === 'time' ? 'time' : partAtCaret(field)
    if (date && (key === 'ArrowUp' || key === 'ArrowDown')) {
      event.preventDefault()
      retype(field, writeDate(stepDate(date, part, key === 'ArrowUp' ? 1 : -1)))
      selectPart(field, part)
    } else if (key === 'Tab' && !shiftKey && typing && type === 'datetime-local' && part === 'day') {
      const day = readTypedDate('date', typing.text.split(' ')[0] ?? '', typing.before.split('T')[0], looks)
      if (!day) return
      event.preventDefault()
      retype(field, writeDate(reading || `${day}T`))
      selectPart(field, 'time')
    } else if (key === 'Enter') {
      // Enter submits the form before the pause is over.
      finish(field)
      awaitDigits(field)
    }
  }

  return (
    <span className={`relative block w-full ${className}`}>
      <TextInput
        ref={input}
        data-date
        inputMode="decimal"
        autoComplete="off"
        placeholder={TEXTS[type].placeholder}
        className="pr-10"
        min={min}
        max={max}
        disabled={disabled}
        value={typing?.text ?? writeDate(value)}
        onChange={({ target }) => setTyping({ before: value, ...typing, text: target.value, over: value })}
        // A press selects only a part.
        onFocus={({ currentTarget: field }) => field.matches(':active') || awaitDigits(field)}
        // The press may end elsewhere: a date that it reports from another field can move the page.
        onMouseDown={onPress}
        onClick={onPress}
        onBlur={event => {
          finish(event.currentTarget)
          onBlur?.(event)
        }}
        onKeyDown={event => {
          onOwnKey(event)
          onKeyDown?.(event)
        }}
        {...rest}
      />
      <IconButton
        icon={type === 'time' ? Clock : CalendarDays}
        label={type === 'time' ? 'Listeden seç' : 'Takvimi aç'}
        tabIndex={-1}
        className="absolute inset-y-0 right-1 my-auto"
        disabled={disabled}
        // The text field keeps the focus.
        onMouseDown={event => event.preventDefault()}
        onClick={showPicker}
      />
    </span>
  )
}
