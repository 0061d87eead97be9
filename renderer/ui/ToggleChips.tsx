/*
 * Renders options as pill-shaped labels around visually hidden checkboxes. It keeps no state: a
 * press hands the result of `toggleChoice` to `onChange`, and the chips change only once the
 * caller passes the new `value` back.
 */
import { toggleChoice } from '@/utils/lists'

interface ToggleChipsProps {
  label: string
  /**
   * The ids are also the React keys, so they must be unique.
   */
  options: readonly { id: string; name: string }[]
  /** In the order in which they were chosen. */
  value: readonly string[]
  /**
   * Gets the whole new choice, not just the pressed id.
   */
  onChange: (chosenIds: string[]) => void
  /** Under the chips. */
  note?: string | false
  /**
   * Set on the fieldset, through which the browser disables all the checkboxes.
   */
  disabled?: boolean
}

/** Chooses any number of a few options, which are all visible. */
export const ToggleChips = ({ label, options, value, onChange, note, disabled }: ToggleChipsProps) => (
  <fieldset disabled={disabled} className="disabled:opacity-60">
    <legend className="mb-1 font-medium text-sm">{label}</legend>
    <div className="flex flex-wrap gap-2">
      {options.map(({ id, name }) => (
        <label
          key={id}
          className="inline-flex min-h-8 cursor-pointer items-center rounded-full border border-line-strong bg-surface px-3 text-sm hover:bg-sunken has-checked:border-accent has-checked:bg-accent-soft has-checked:text-accent-ink has-focus-visible:outline-2 has-focus-visible:outline-focus has-focus-visible:outline-offset-2"
        >
          <input
            type="checkbox"
            className="sr-only"
            checked={value.includes(id)}
            onChange={() => onChange(toggleChoice(value, id))}
          />
          {name}
        </label>
      ))}
    </div>
    {note && <p className="mt-1 text-faint text-xs">{note}</p>}
  </fieldset>
)
