import { formatQuantity, ingredientName, isComboComponent, lineName } from '@/features/payments/order'
import type { PosOrder, PosOrderIngredient, PosOrderLine } from '@/services/api/pos'
import { Button } from '@/ui/Button'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'
import { formatLira } from '@/utils/money'
import { kitchenOrderAgeText, kitchenOrderAgeTone } from './kitchenOrders'
import { useKitchenActions } from './useKitchenActions'

export const AGE_TONES = { fresh: 'gray', waiting: 'amber', late: 'red' } as const satisfies Record<string, BadgeTone>

const AGE_BORDERS = {
  fresh: 'border-line',
  waiting: 'border-waiting outline-1 outline-waiting',
  late: 'border-red outline-1 outline-red',
}

interface KitchenCardProps {
  order: PosOrder
  ageMinutes: number | null
}

export function KitchenCard({ order, ageMinutes }: KitchenCardProps) {
  // For each card, so that the cook can finish several orders at once.
  const { toCashDesk, toTable } = useKitchenActions()
  const { documentNo, brandName, tableNo, courierCustomerName, lines = [] } = order
  const age = kitchenOrderAgeTone(ageMinutes)
  return (
    <article
      aria-label={`#${documentNo || '---'}`}
      className={`flex flex-col rounded-lg border bg-surface p-4 shadow-card ${AGE_BORDERS[age]}`}
    >
      <header className="flex flex-wrap items-center gap-2">
        <h2 className="font-semibold text-lg">#{documentNo || '---'}</h2>
        {brandName && <ToneBadge tone="indigo">{brandName.toLocaleUpperCase('tr')}</ToneBadge>}
        {ageMinutes !== null && (
          <ToneBadge tone={AGE_TONES[age]} className="ml-auto">
            {kitchenOrderAgeText(ageMinutes)}
          </ToneBadge>
        )}
        {tableNo && <p className="w-full font-medium">Masa {tableNo}</p>}
        {courierCustomerName && <p className="w-full font-medium">📦 Paket · {courierCustomerName}</p>}
      </header>
      <ul className="my-3 divide-y divide-line border-line border-y text-lg">
        {lines.map(line => (
          <KitchenLine key={line.id} line={line} />
        ))}
      </ul>
      <div className="mt-auto flex gap-2">
        {tableNo ? (
          <>
            <Button
              size="lg"
              look="warning"
              className="flex-1 px-2! text-base!"
              disabled={toTable.isPending}
              busy={toCashDesk.isPending && 'İşleniyor...'}
              onClick={() => toCashDesk.run(order)}
            >
              Kasaya Gönder
            </Button>
            <Button
              size="lg"
              className="flex-1 px-2! text-base!"
              disabled={toCashDesk.isPending}
              busy={toTable.isPending && 'İşleniyor...'}
              onClick={() => toTable.run(order)}
            >
              Masaya Servis Et
            </Button>
          </>
        ) : (
          <Button
            size="lg"
            className="flex-1"
            busy={toCashDesk.isPending && 'İşleniyor...'}
            onClick={() => toCashDesk.run(order)}
          >
            Hazır
          </Button>
        )}
      </div>
    </article>
  )
}

const KitchenLine = ({ line }: { line: PosOrderLine }) => (
  <li className={`flex gap-3 py-2 ${isComboComponent(line) ? 'pl-6' : ''}`}>
    <span className="flex size-8 shrink-0 items-center justify-center rounded-full bg-accent-soft font-semibold text-accent-ink tabular-nums">
      {formatQuantity(line.quantity)}
    </span>
    <div className="min-w-0 self-center wrap-anywhere">
      <p className="font-medium">{lineName(line) || '-'}</p>
      {line.ingredients?.map((ingredient, index) => (
        <KitchenIngredient key={index} ingredient={ingredient} />
      ))}
      {line.description && <p className="text-amber-ink text-base italic">NOT: {line.description}</p>}
    </div>
  </li>
)

function KitchenIngredient({ ingredient }: { ingredient: PosOrderIngredient }) {
  const { isRemoved, isExtra, extraPrice = 0 } = ingredient
  const name = ingredientName(ingredient)
  if (isRemoved) return <p className="text-base text-red-ink line-through">- {name}</p>
  if (!isExtra) return <p className="text-base text-muted">{name}</p>
  return (
    <p className="text-base text-green-ink">
      + {name}
      {extraPrice > 0 && ` (+${formatLira(extraPrice)})`}
    </p>
  )
}
