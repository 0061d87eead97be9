interface LengthCounterProps {
  length: number
  max: number
  /** Given for a text whose leading and trailing blanks don't count. */
  isTooLong?: boolean
}

/** How much of a text field is used up: "950/1000". */
export function LengthCounter({ length, max, isTooLong = length > max }: LengthCounterProps) {
  const tone = isTooLong ? 'font-bold text-red-ink' : length > max * 0.9 ? 'text-orange-ink' : 'text-faint'
  return (
    <span className={`text-xs tabular-nums ${tone}`}>
      {length}/{max}
    </span>
  )
}
