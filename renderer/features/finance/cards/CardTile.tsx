/*
 * Draws one credit card as a list item with its figures, a usage bar and action buttons. The
 * colour of the debt and the length of the bar come from a single cardUsage call, so they can't
 * disagree. The tile changes nothing itself: each button reports an action through onAct, and the
 * parent decides which dialog to open.
 */
import { ArrowLeftRight, HandCoins, ShoppingBag } from 'lucide-react'
import type { ReactNode } from 'react'
import type { CreditCard } from '@/services/api/creditCards'
import { Button, IconButton } from '@/ui/Button'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { formatCardMoney } from './cardMoney'
import { availableCredit, cardUsage } from './usage'

/**
 * Keyed by the tones that cardUsage returns, so a new tone needs an entry in both maps. The class
 * names are written out whole because Tailwind finds classes by scanning the source text and would
 * miss names put together at run time.
 */
const TEXTS = { red: 'text-red-ink', orange: 'text-orange-ink', green: 'text-green-ink' }
const BARS = { red: 'bg-red', orange: 'bg-orange', green: 'bg-green' }

export type CardAction = 'movements' | 'expense' | 'payment' | 'edit' | 'delete'

interface CardTileProps {
  card: CreditCard
  onAct: (action: CardAction) => void
}

/**
 * A card without an isActive value counts as active. An inactive card is dimmed in its heading and
 * takes no new expense, but its debt can still be paid. Payment depends on the debt alone and is
 * disabled at zero or below.
 */
export function CardTile({ card, onAct }: CardTileProps) {
  const { name, bankName, lastFourDigits, creditLimit, currentDebt, cutOffDay, dueDay, isActive = true } = card
  // With a limit of 10,000 and a debt of 7,000 the tone is orange and the bar 70% wide. At a debt
  // of 12,000 the bar stops at 100%, while the text still shows the full debt.
  const { tone, filledPercent } = cardUsage(card)
  return (
    <li className="flex flex-col gap-3 rounded-lg border border-line bg-surface p-4">
      <div className={`flex items-start justify-between gap-3 ${isActive ? '' : 'opacity-60'}`}>
        <div className="min-w-0">
          <h2 className="font-semibold wrap-anywhere">{name}</h2>
          <p className="text-muted text-sm">{bankName || 'Banka belirtilmedi'}</p>
        </div>
        {lastFourDigits && <span className="shrink-0 font-mono text-sm">**** {lastFourDigits}</span>}
      </div>
      <dl className="space-y-1">
        <Line label="Limit:">{formatCardMoney(creditLimit)}</Line>
        <Line label="Güncel Borç:" className={TEXTS[tone]}>
          {formatCardMoney(currentDebt)}
        </Line>
        <Line label="Kullanılabilir:" className="text-green-ink">
          {formatCardMoney(availableCredit(card))}
        </Line>
      </dl>
      <div aria-hidden className="h-2 overflow-hidden rounded-full bg-line">
        <div className={`h-full ${BARS[tone]}`} style={{ width: `${filledPercent}%` }} />
      </div>
      <p className="flex justify-between text-faint text-sm">
        <span>Kesim: {cutOffDay}</span>
        <span>Son Ödeme: {dueDay}</span>
      </p>
      <div className="mt-auto flex flex-wrap items-center gap-2">
        <Button look="secondary" size="sm" icon={ShoppingBag} disabled={!isActive} onClick={() => onAct('expense')}>
          Harcama
        </Button>
        <Button
          look="secondary"
          size="sm"
          icon={HandCoins}
          disabled={currentDebt <= 0}
          onClick={() => onAct('payment')}
        >
          Ödeme
        </Button>
        <span className="ml-auto flex">
          <IconButton icon={ArrowLeftRight} label="Hareketler" onClick={() => onAct('movements')} />
          <EditAndDelete onEdit={() => onAct('edit')} onDelete={() => onAct('delete')} />
        </span>
      </div>
    </li>
  )
}

const Line = ({ label, className = '', children }: { label: string; className?: string; children: ReactNode }) => (
  <div className="flex justify-between gap-3">
    <dt className="text-muted">{label}</dt>
    <dd className={`font-medium tabular-nums ${className}`}>{children}</dd>
  </div>
)
