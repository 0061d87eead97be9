/**
 * A labelled range input that starts at 0. It reports `valueAsNumber`, since `value` of a DOM
 * input is a string and callers store numbers.
 */
interface SliderProps {
  /** With the value as people read it. */
  label: string
  value: number
  max: number
  step: number
  onChange: (value: number) => void
}

export const Slider = ({ label, value, max, step, onChange }: SliderProps) => (
  <label className="block font-medium text-sm">
    {label}
    <input
      type="range"
      className="mt-2 block w-full accent-accent"
      min={0}
      max={max}
      step={step}
      value={value}
      onChange={event => onChange(event.target.valueAsNumber)}
    />
  </label>
)
