/*
 * Shows the chosen options as removable badges above a button that opens a searchable list in a
 * floating layer. The component doesn't store the choice: `values` comes from the parent, and each
 * change goes back through `onChange` as a complete new array. The state from `useListState` is
 * shared by the button, the floating layer and the option list, so any of them can close or hide
 * the list.
 */
import { ChevronDown, X } from 'lucide-react'
import { useId } from 'react'
import { toggleChoice } from '@/utils/lists'
import { useFieldProps } from './FormField'
import { inputClass } from './inputStyle'
import { type ChoiceList, FloatingList, OptionList, type SelectOption, useListState } from './SearchableSelect'
import { ToneBadge } from './ToneBadge'

/**
 * Whatever else `ChoiceList` allows is passed on to `OptionList`, except `onOpen`, which the
 * button calls itself. The labels set after that spread win over passed ones.
 */
interface MultiSelectProps extends Partial<Omit<ChoiceList, 'value'>> {
  options: readonly SelectOption[]
  /** In the order in which they were chosen. */
  values: readonly string[]
  /**
   * Gets the whole new choice, not the difference; an empty array after clearing.
   */
  onChange: (values: string[]) => void
  /** The word for one option, in lower case: "yazıcı". */
  noun: string
}

/** Chooses several options from a list with a search field. */
export function MultiSelect({ options, values, onChange, noun, onOpen, ...source }: MultiSelectProps) {
  // The list is rendered while `list.state` is set, even when `isLeft` hides it. The button's look
  // and action follow `isOpen` instead.
  const list = useListState()
  const { trigger, isOpen } = list
  const textId = useId()
  const field = useFieldProps({})
  // Used by both the badges and the list, so removing a badge is the same operation as choosing
  // its option again.
  const toggle = (value: string) => onChange(toggleChoice(values, value))
  // The Turkish locale matters: "i" becomes "İ", not "I". "yazıcı" gives "Yazıcı seçin..." on the
  // button.
  const name = noun.charAt(0).toLocaleUpperCase('tr') + noun.slice(1)
  return (
    <>
      {values.length > 0 && (
        <ul className="mb-2 flex flex-wrap gap-2">
          {values.map(value => {
            // The chosen record may have been deleted since.
            const label = options.find(option => option.value === value)?.label ?? 'Bilinmeyen'
            // The value is the key, so `values` must not hold the same one twice.
            return (
              <li key={value}>
                <ToneBadge tone="purple">
                  {label}
                  <button
                    type="button"
                    aria-label={`${label}: kaldır`}
                    className="-mr-1 p-1"
                    onClick={() => toggle(value)}
                  >
                    <X size={12} aria-hidden />
                  </button>
                </ToneBadge>
              </li>
            )
          })}
        </ul>
      )}
      <div className="relative">
        <button
          ref={trigger}
          type="button"
          id={field.id}
          data-value={values.join()}
          data-required={field.required || undefined}
          aria-haspopup="listbox"
          aria-expanded={isOpen}
          aria-labelledby={field.labelId && `${field.labelId} ${textId}`}
          aria-describedby={field.noteId}
          aria-invalid={field.hasError || undefined}
          className={`${inputClass(field.hasError)} flex min-h-10 items-center text-left`}
          onClick={() => {
            // `isOpen` still has the value of this render after `setState`, so the check below
            // calls `onOpen` only when this press opens the list.
            list.setState(isOpen ? undefined : 'open')
            if (!isOpen) onOpen?.()
          }}
        >
          <span id={textId} className={`flex-1 ${values.length > 0 ? '' : 'text-faint'}`}>
            {values.length > 0 ? `${values.length} ${noun} seçili` : `${name} seçin...`}
          </span>
          <ChevronDown size={16} aria-hidden className="shrink-0 text-faint" />
        </button>
        {values.length > 0 && (
          <button
            type="button"
            tabIndex={-1}
            aria-label="Seçimi temizle"
            className="absolute inset-y-0 right-8 flex w-6 items-center justify-center text-faint hover:text-ink"
            onClick={() => {
              // This button is a sibling laid over the trigger, not its child, so the press
              // doesn't also reach the trigger and open the list.
              onChange([])
              list.setState(undefined)
            }}
          >
            <X size={14} aria-hidden />
          </button>
        )}
      </div>
      {list.state && (
        <FloatingList trigger={trigger} isHidden={list.isLeft} onPressOutside={list.leave}>
          <OptionList
            list={list}
            {...source}
            options={options}
            values={values}
            searchLabel={`${name} ara`}
            emptyMessage={`${name} bulunamadı`}
            onChoose={toggle}
          />
        </FloatingList>
      )}
    </>
  )
}
