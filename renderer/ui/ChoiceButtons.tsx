/*
 * Renders a group of radio buttons that look like ordinary buttons. The inputs are hidden from
 * sight but stay in the page, so the browser still handles the keyboard, and each label takes its
 * look from the input inside it. The caller holds the chosen value, and learns of another choice
 * through `onChange`.
 */
import type { LucideIcon } from 'lucide-react'
import { useId } from 'react'

interface Choice<Value> {
  /**
   * Also serves as the React key, so two options must not share a value.
   */
  value: Value
  label: string
  icon?: LucideIcon
  /** Explains the consequences of the choice. */
  hint?: string
  disabled?: boolean
  /** The colour while chosen, for choices that must not be mixed up. */
  tone?: keyof typeof CHOSEN_LOOKS
}

/**
 * The `has-checked` classes take effect while the input inside the label is checked, so no code
 * has to switch them.
 */
const CHOSEN_LOOKS = {
  accent: 'has-checked:border-accent has-checked:bg-accent-soft has-checked:text-accent-ink',
  green: 'has-checked:border-green has-checked:bg-green-soft has-checked:text-green-ink',
  red: 'has-checked:border-red has-checked:bg-red-soft has-checked:text-red-ink',
}

interface ChoiceButtonsProps<Value extends string | number> {
  label: string
  options: readonly Choice<Value>[]
  /**
   * If no option has this value, none is checked.
   */
  value: Value
  onChange: (value: Value) => void
  /** For touch screens: tills and tables. */
  isLarge?: boolean
}

/** Chooses one of a few options, which are all visible. */
export function ChoiceButtons<Value extends string | number>({
  label,
  options,
  value,
  onChange,
  isLarge = false,
}: ChoiceButtonsProps<Value>) {
  // Inputs with the same name form one group, in which the browser allows one choice. A generated
  // name keeps several of these fields on a page apart.
  const name = useId()
  return (
    <fieldset>
      <legend className="mb-1 font-medium text-sm">{label}</legend>
      <div className="flex flex-wrap gap-2">
        {options.map(({ value: choice, label: text, icon: Icon, hint, disabled, tone = 'accent' }) => (
          <label
            key={choice}
            className={`inline-flex cursor-pointer items-center gap-2 rounded-md border border-line-strong bg-surface px-4 hover:bg-sunken has-focus-visible:outline-2 has-focus-visible:outline-focus has-disabled:cursor-not-allowed has-disabled:opacity-60 ${CHOSEN_LOOKS[tone]} ${hint ? 'flex-1 basis-56 py-2' : ''} ${isLarge ? 'min-h-12 flex-1 justify-center whitespace-nowrap' : 'min-h-10'}`}
          >
            <input
              type="radio"
              name={name}
              className="sr-only"
              disabled={disabled}
              checked={choice === value}
              onChange={() => onChange(choice)}
            />
            {Icon && <Icon size={16} aria-hidden />}
            <span>
              {text}
              {hint && <span className="block text-muted text-sm">{hint}</span>}
            </span>
          </label>
        ))}
      </div>
    </fieldset>
  )
}
