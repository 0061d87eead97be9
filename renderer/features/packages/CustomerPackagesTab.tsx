import { useQuery } from '@tanstack/react-query'
import { ChevronRight, Plus } from 'lucide-react'
import { useState } from 'react'
import type { Customer } from '@/services/api/customers'
import { type CustomerPackage, customerPackagesQuery } from '@/services/api/packages'
import { CUSTOMER_PACKAGE_STATUS_LABELS, CustomerPackageStatus } from '@/services/enums/customers'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { EditedRecord } from '@/ui/EditedRecord'
import { LoadingState } from '@/ui/loading'
import { IfCanOpen } from '@/ui/pageAccess'
import { QueryView } from '@/ui/QueryView'
import { statusPill, ToneBadge } from '@/ui/ToneBadge'
import { recordIn } from '@/ui/useFreshRecord'
import { toTrDateString } from '@/utils/dates'
import { formatLira, roundMoney } from '@/utils/money'
import { PackageCancelModal } from './PackageCancelModal'
import { PackageSaleModal } from './PackageSaleModal'
import { PackageSessionUseModal } from './PackageSessionUseModal'
import { PackageUsageHistoryModal } from './PackageUsageHistoryModal'

interface OpenPackage {
  action: 'use' | 'history' | 'cancel'
  sold: CustomerPackage
}

/** The "Paketler" tab: the customer's packages, and the sessions that are left in them. */
export function CustomerPackagesTab({ customer }: { customer: Customer }) {
  const packages = useQuery(customerPackagesQuery(customer.id))
  const [isSelling, setSelling] = useState(false)
  const [opened, setOpened] = useState<OpenPackage | null>(null)
  const activeCount = packages.data?.filter(({ status }) => status === CustomerPackageStatus.Active).length ?? 0
  return (
    <>
      <details open className="group">
        <summary className="mb-3 flex cursor-pointer list-none items-center gap-2">
          <ChevronRight size={16} aria-hidden className="text-faint transition-transform group-open:rotate-90" />
          <h3 className="font-semibold text-lg">Paketler</h3>
          {activeCount > 0 && <ToneBadge tone="green">{activeCount} aktif</ToneBadge>}
          <IfCanOpen page="/packages">
            <Button className="ml-auto" icon={Plus} onClick={() => setSelling(true)}>
              Paket Sat
            </Button>
          </IfCanOpen>
        </summary>
        <QueryView
          query={packages}
          loading={<LoadingState />}
          errorText="Paketler yüklenemedi"
          empty={
            <div className="py-6 text-center">
              <p className="text-muted">Henuz paket yok</p>
              <IfCanOpen page="/packages">
                <Button look="quiet" className="mt-2" onClick={() => setSelling(true)}>
                  Ilk paketi sat
                </Button>
              </IfCanOpen>
            </div>
          }
        >
          {rows => (
            <ul className="space-y-3">
              {rows.map(sold => (
                <PackageRow key={sold.id} sold={sold} onOpen={action => setOpened({ action, sold })} />
              ))}
            </ul>
          )}
        </QueryView>
      </details>
      {isSelling && <PackageSaleModal customer={customer} onClose={() => setSelling(false)} />}
      {opened && (
        <PackageDialog
          action={opened.action}
          sold={packages.data?.find(({ id }) => id === opened.sold.id) ?? opened.sold}
          customerId={customer.id}
          onClose={() => setOpened(null)}
        />
      )}
    </>
  )
}

function PackageDialog({ action, ...dialog }: OpenPackage & { customerId: string; onClose: () => void }) {
  const { customerId, sold, onClose } = dialog
  if (action === 'use') return <PackageSessionUseModal {...dialog} />
  if (action === 'history') return <PackageUsageHistoryModal {...dialog} />
  return (
    <EditedRecord
      query={recordIn(customerPackagesQuery(customerId), sold.id)}
      seen={({ paidAmount, usedSessions }) => [paidAmount, usedSessions]}
      title="Paketi Iptal Et"
      errorText="Paket yüklenemedi"
      onClose={onClose}
    >
      {read => <PackageCancelModal {...dialog} sold={read} />}
    </EditedRecord>
  )
}

const { Active, Completed, Expired, Cancelled } = CustomerPackageStatus
const PackageStatusBadge = statusPill(
  {
    [Active]: ['green', CUSTOMER_PACKAGE_STATUS_LABELS[Active]],
    [Completed]: ['blue', CUSTOMER_PACKAGE_STATUS_LABELS[Completed]],
    [Expired]: ['amber', CUSTOMER_PACKAGE_STATUS_LABELS[Expired]],
    [Cancelled]: ['red', CUSTOMER_PACKAGE_STATUS_LABELS[Cancelled]],
  },
  { unknownLabel: () => 'Bilinmiyor' },
)

function barColour(remainingSessions: number) {
  if (remainingSessions <= 0) return 'bg-gray'
  return remainingSessions <= 2 ? 'bg-amber' : 'bg-green'
}

function PackageRow({ sold, onOpen }: { sold: CustomerPackage; onOpen: (action: OpenPackage['action']) => void }) {
  const { usedSessions, totalSessions, remainingSessions, paidAmount, packagePrice } = sold
  const isOwner = useIsOwner()
  return (
    <li className="rounded-lg border border-line bg-surface p-4">
      <div className="flex flex-wrap items-center gap-2">
        <div className="mr-auto">
          <p className="flex flex-wrap items-center gap-2">
            <span className="font-medium">{sold.packageName}</span>
            <PackageStatusBadge value={sold.status} />
          </p>
          <p className="text-faint text-sm">
            Satin alma: {toTrDateString(sold.purchaseDate)} - Son kullanim: {toTrDateString(sold.expiryDate)}
          </p>
        </div>
        {sold.canBeUsed && (
          <Button size="sm" onClick={() => onOpen('use')}>
            Seans Kullan
          </Button>
        )}
        <Button size="sm" look="secondary" onClick={() => onOpen('history')}>
          Gecmis
        </Button>
        {isOwner && sold.status !== Cancelled && (
          <Button size="sm" look="secondary" onClick={() => onOpen('cancel')}>
            Iptal Et
          </Button>
        )}
      </div>
      <p className="mt-3 flex justify-between text-sm tabular-nums">
        <span>
          {usedSessions} / {totalSessions} seans kullanildi
        </span>
        <span className="text-muted">{remainingSessions} kaldi</span>
      </p>
      <div className="mt-1 h-2 overflow-hidden rounded-full bg-sunken">
        <div
          className={`h-full ${barColour(remainingSessions)}`}
          style={{ width: `${(usedSessions / totalSessions) * 100}%` }}
        />
      </div>
      <p className="mt-2 text-muted text-sm tabular-nums">
        Odenen: {formatLira(paidAmount)} / {formatLira(packagePrice)}
        {paidAmount < packagePrice && ` (Kalan: ${formatLira(roundMoney(packagePrice - paidAmount))})`}
      </p>
    </li>
  )
}
