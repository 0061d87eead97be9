/** How much of a text field is used up: "950/1000". */
export function LengthCounter({ length, max }: { length: number; max: number }) {
  const tone = length > max ? 'font-bold text-red-ink' : length > max * 0.9 ? 'text-orange-ink' : 'text-faint'
  return (
    <span className={`text-xs tabular-nums ${tone}`}>
      {length}/{max}
    </span>
  )
}
