import { X } from 'lucide-react'
import { useState } from 'react'
import { Button, IconButton } from '@/ui/Button'
import { MoneyInput } from '@/ui/MoneyInput'
import { formatNumber } from '@/utils/numbers'

interface PayoutActionsProps {
  remaining: number
  /** One payment at a time, whichever row it is in. */
  isPaying: boolean
  onPayAll: () => void
  onPay: (amount: number) => void
}

/** Pays the rest of a payment, or a part of it. */
export function PayoutActions({ remaining, isPaying, onPayAll, onPay }: PayoutActionsProps) {
  const [isPartial, setPartial] = useState(false)
  const [amount, setAmount] = useState<number | null>(null)
  const close = () => {
    setPartial(false)
    setAmount(null)
  }
  if (!isPartial)
    return (
      <div className="flex flex-wrap gap-2">
        <Button size="sm" disabled={isPaying} onClick={onPayAll}>
          Tamamini Ode
        </Button>
        <Button look="secondary" size="sm" disabled={isPaying} onClick={() => setPartial(true)}>
          Kismi Ode
        </Button>
      </div>
    )
  return (
    <form
      className="flex items-center gap-1"
      onSubmit={event => {
        event.preventDefault()
        if (!amount || amount > remaining) return
        onPay(amount)
        close()
      }}
    >
      <MoneyInput
        autoFocus
        aria-label="Odenecek tutar"
        error={amount !== null && amount > remaining}
        placeholder={`Max ${formatNumber(remaining, 2)}`}
        className="w-32!"
        value={amount}
        onValueChange={setAmount}
      />
      <Button type="submit" size="sm" disabled={isPaying || !amount}>
        Ode
      </Button>
      <IconButton icon={X} label="Vazgeç" onClick={close} />
    </form>
  )
}
