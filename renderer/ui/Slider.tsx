interface SliderProps {
  /** Must contain the formatted value, which the slider itself doesn't show. */
  label: string
  value: number
  min?: number
  max: number
  step?: number
  onChange: (value: number) => void
}

export const Slider = ({ label, value, min = 0, max, step, onChange }: SliderProps) => (
  <label className="block font-medium text-sm">
    {label}
    <input
      type="range"
      className="mt-2 block w-full accent-accent"
      min={min}
      max={max}
      step={step}
      value={value}
      onChange={event => onChange(event.target.valueAsNumber)}
    />
  </label>
)
