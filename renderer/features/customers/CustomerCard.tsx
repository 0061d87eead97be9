import { Mail, Phone, Trash2 } from 'lucide-react'
import { type Customer, customerCompany, customerName } from '@/services/api/customers'
import { IconButton } from '@/ui/Button'
import { Initials } from '@/ui/Initials'
import { Link } from '@/ui/Link'
import { ToneBadge } from '@/ui/ToneBadge'
import { customerKind, formatShortLira } from './customerTexts'
import { LoyaltyPointsBadge } from './LoyaltyPointsBadge'

/** The name's link covers the whole card. */
export const CustomerCard = ({ customer, onDelete }: { customer: Customer; onDelete: () => void }) => (
  <li className="relative flex flex-col gap-3 rounded-lg border border-line bg-surface p-4 shadow-card transition-shadow hover:shadow-raised">
    <div className="flex items-start gap-3">
      <Initials names={[customer.firstName, customer.lastName]} />
      <div className="min-w-0 flex-1">
        <Link
          to={`/customers/${customer.id}`}
          className="font-semibold wrap-anywhere after:absolute after:inset-0 after:rounded-lg"
        >
          {customerName(customer)}
        </Link>
        <p className="text-muted text-sm wrap-anywhere empty:hidden">{customerCompany(customer)}</p>
        <p className="mt-1 flex flex-wrap gap-1">
          <ToneBadge tone="gray">{customerKind(customer)}</ToneBadge>
          <LoyaltyPointsBadge points={customer.loyaltyPoints} />
        </p>
      </div>
      <IconButton icon={Trash2} label="Sil" className="relative" onClick={onDelete} />
    </div>
    <div className="space-y-1 text-muted">
      <p className="flex items-center gap-2">
        <Phone size={14} aria-hidden /> {customer.phone}
      </p>
      {customer.email && (
        <p className="flex items-center gap-2">
          <Mail size={14} aria-hidden className="shrink-0" />
          {/* Lies above the name's link (`relative`): otherwise the e-mail address would never show its tooltip. */}
          <Link tabIndex={-1} to={`/customers/${customer.id}`} className="relative truncate" title={customer.email}>
            {customer.email}
          </Link>
        </p>
      )}
    </div>
    <dl className="mt-auto flex justify-between gap-3 border-t border-line pt-3 text-sm">
      <div className="flex gap-1">
        <dt className="text-faint">Toplam Harcama:</dt>
        <dd className="font-medium tabular-nums">{formatShortLira(customer.totalSpent)}</dd>
      </div>
      <div className="flex gap-1">
        <dt className="text-faint">Ziyaret:</dt>
        <dd className="font-medium tabular-nums">{customer.totalVisits}</dd>
      </div>
    </dl>
    {customer.balance > 0 && (
      <p
        className={`rounded-md px-3 py-2 text-sm tabular-nums ${customer.isOverDebtLimit ? 'bg-red-soft text-red-ink' : 'bg-amber-soft text-amber-ink'}`}
      >
        Bakiye: {formatShortLira(customer.balance)}
        {customer.isOverDebtLimit && ' (Limit aşımı!)'}
      </p>
    )}
  </li>
)
