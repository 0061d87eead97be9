/*
 * Turns one computed figure into coloured text for the tables of this folder. A tone picks the
 * colour and a unit picks the wording, and lookOf also gives the comparison's bars their colour,
 * so text and bar of one tone match.
 */
import { reportAmount } from '@/features/reports/amounts'
import { REVERSALS_DEDUCTED_NOTE, reversalHint } from '@/utils/incomeSummary'
import type { FigureColumn, Tone } from './reportTables'

const LOOKS = {
  green: { text: 'text-green-ink', bar: 'bg-green' },
  red: { text: 'text-red-ink', bar: 'bg-red' },
  orange: { text: 'text-orange-ink', bar: 'bg-orange' },
  amber: { text: 'text-amber-ink', bar: 'bg-amber' },
  purple: { text: 'text-purple-ink', bar: 'bg-purple' },
  blue: { text: 'text-blue-ink', bar: 'bg-blue' },
  indigo: { text: 'text-indigo-ink', bar: 'bg-indigo' },
  pink: { text: 'text-pink-ink', bar: 'bg-pink' },
  sky: { text: 'text-sky-ink', bar: 'bg-sky' },
  teal: { text: 'text-teal-ink', bar: 'bg-teal' },
}

/**
 * `sign` depends on the value: -5 is red, while 0 and 5 are green. Other tones ignore the value.
 */
export const lookOf = (tone: Tone, value: number) => LOOKS[tone === 'sign' ? (value < 0 ? 'red' : 'green') : tone]

interface FigureTextProps {
  column: Pick<FigureColumn, 'unit' | 'tone' | 'isStrong'>
  value: number
}

export function FigureText({ column: { unit, tone, isStrong }, value }: FigureTextProps) {
  // Without a unit the value is an amount and goes through reportAmount. A count stays a bare
  // number, and 3 days become "3 gün".
  const text = unit === 'count' ? value : unit === 'days' ? `${value} gün` : reportAmount(value)
  return <span className={`${tone ? lookOf(tone, value).text : ''} ${isStrong ? 'font-semibold' : ''}`}>{text}</span>
}

/** The reversed payments, which are already subtracted from the income. */
export function ReversalHintLine({ amount }: { amount: number }) {
  // reversalHint words the hint and formats its amount with the function given here, so it matches
  // the figure above it. A falsy hint shows no line.
  const hint = reversalHint(amount, reportAmount)
  return (
    hint && (
      <span title={REVERSALS_DEDUCTED_NOTE} className="block font-normal text-orange-ink text-xs">
        {hint}
      </span>
    )
  )
}
