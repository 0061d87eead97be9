import { X } from 'lucide-react'
import { Button, IconButton } from '@/ui/Button'
import { enterMovesOn } from '@/ui/enterMovesOn'
import { MoneyInput } from '@/ui/MoneyInput'
import { SentFields } from '@/ui/SentFields'
import { formatNumber } from '@/utils/numbers'

/** The partial amount that is being typed: null while its field is empty, undefined while the field is closed. */
export type PartialAmount = number | null | undefined

interface PayoutActionsProps {
  remaining: number
  /** True during a payment in any row: only one is sent at a time. */
  isPaying: boolean
  onPayAll: () => void
  part: PartialAmount
  onPartChange: (part: PartialAmount) => void
  onPay: (amount: number) => void
}

/** Pays the rest of a payment, or a part of it. */
export function PayoutActions({ remaining, isPaying, onPayAll, part, onPartChange, onPay }: PayoutActionsProps) {
  if (part === undefined)
    return (
      <div className="flex flex-wrap gap-2">
        <Button size="sm" disabled={isPaying} onClick={onPayAll}>
          Tamamini Ode
        </Button>
        <Button look="secondary" size="sm" disabled={isPaying} onClick={() => onPartChange(null)}>
          Kismi Ode
        </Button>
      </div>
    )
  return (
    <form
      onKeyDown={enterMovesOn}
      onSubmit={event => {
        event.preventDefault()
        if (part && part <= remaining) onPay(part)
      }}
    >
      <SentFields isSending={isPaying} className="flex items-center gap-1">
        <MoneyInput
          autoFocus
          aria-label="Odenecek tutar"
          error={part !== null && part > remaining}
          placeholder={`Max ${formatNumber(remaining, 2)}`}
          className="w-32!"
          value={part}
          onValueChange={onPartChange}
        />
        <Button type="submit" size="sm" disabled={!part}>
          Ode
        </Button>
        <IconButton icon={X} label="Vazgeç" onClick={() => onPartChange(undefined)} />
      </SentFields>
    </form>
  )
}
