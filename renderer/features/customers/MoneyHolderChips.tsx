/*
 * Gathers the names of registers and bank accounts from the parts of a payment and shows them as
 * coloured chips, or a dash if there are none.
 */
import { Landmark, Wallet } from 'lucide-react'
import { ToneBadge } from '@/ui/ToneBadge'

interface MoneyHolders {
  cashRegisterName?: string | null
  bankAccountName?: string | null
}

/** Registers and bank accounts that money came from or went to, each once. */
export function MoneyHolderChips({ parts }: { parts: readonly MoneyHolders[] }) {
  // A part without a register adds null or undefined to the set, which the filter below removes.
  // Two parts from "Kasa 1" and one from "Banka A" give two chips, registers first.
  const registers = new Set(parts.map(part => part.cashRegisterName))
  const accounts = new Set(parts.map(part => part.bankAccountName))
  const names = [...registers, ...accounts].filter(name => name != null)
  if (names.length === 0) return '-'
  return (
    <span className="flex flex-wrap gap-1">
      {names.map(name => (
        <ToneBadge key={name} tone={registers.has(name) ? 'purple' : 'blue'} title={name}>
          {registers.has(name) ? <Wallet size={12} aria-hidden /> : <Landmark size={12} aria-hidden />}
          <span className="max-w-32 truncate">{name}</span>
        </ToneBadge>
      ))}
    </span>
  )
}
