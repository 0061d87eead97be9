import { useQuery } from '@tanstack/react-query'
import { ShoppingCart, Unlink } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import {
  type SupplierCustomerLink,
  successMessage,
  supplierCustomerLinksApi,
  supplierCustomerLinksQuery,
} from '@/services/api/supplierLinks'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EmptyState } from '@/ui/EmptyState'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { toTrDateString } from '@/utils/dates'
import { joined } from '@/utils/text'
import { SupplierOnlineOrderModal } from './SupplierOnlineOrderModal'

/** The linked businesses: customers and suppliers of this one. */
export function LinkList() {
  const links = useQuery(supplierCustomerLinksQuery())
  const [removed, setRemoved] = useState<SupplierCustomerLink | null>(null)
  const [ordered, setOrdered] = useState<SupplierCustomerLink | null>(null)
  return (
    <>
      <QueryView query={links} errorText="Bağlantılar yüklenemedi">
        {({ asSupplier, asCustomer }) =>
          asSupplier.length + asCustomer.length === 0 ? (
            <EmptyState
              icon={Unlink}
              title="Henüz bağlantınız yok"
              description="Tedarikçi olarak davet kodu oluşturun veya müşteri olarak bir koda katılın"
            />
          ) : (
            <div className="space-y-8">
              <Group
                title="Tedarikçi Olarak (Müşterilerim)"
                links={asSupplier}
                badge={<ToneBadge tone="blue">Müşteri</ToneBadge>}
                onRemove={setRemoved}
              />
              <Group
                title="Müşteri Olarak (Tedarikçilerim)"
                links={asCustomer}
                badge={<ToneBadge tone="green">Tedarikçi</ToneBadge>}
                onOrder={setOrdered}
                onRemove={setRemoved}
              />
            </div>
          )
        }
      </QueryView>
      {ordered && (
        <SupplierOnlineOrderModal
          linkId={ordered.linkId}
          supplierName={ordered.tenantName}
          onClose={() => setOrdered(null)}
        />
      )}
      {removed && (
        <ConfirmWrite
          title="Bağlantıyı Kaldır"
          message={`${removed.tenantName} ile bağlantınızı kaldırmak istediğinize emin misiniz?`}
          confirmText="Kaldır"
          send={() => supplierCustomerLinksApi.removeLink(removed.linkId)}
          changes={['businesses']}
          done={answer => successMessage(answer) ?? 'Bağlantı kaldırıldı'}
          failed="Bağlantı kaldırılamadı"
          onClose={() => setRemoved(null)}
        />
      )}
    </>
  )
}

interface GroupProps {
  title: string
  links: readonly SupplierCustomerLink[]
  badge: ReactNode
  onOrder?: (link: SupplierCustomerLink) => void
  onRemove: (link: SupplierCustomerLink) => void
}

const Group = ({ title, links, badge, onOrder, onRemove }: GroupProps) =>
  links.length > 0 && (
    <section>
      <h2 className="mb-3 font-semibold">{title}</h2>
      <ul className="divide-y divide-line rounded-lg border border-line bg-surface">
        {links.map(link => (
          <li key={link.linkId} className="flex flex-wrap items-center gap-3 px-4 py-3">
            <div className="min-w-0 flex-1">
              <strong className="wrap-anywhere">{link.tenantName}</strong> {badge}
              <span className="block text-muted text-sm">{joined(' · ', link.tenantCity, link.tenantPhone)}</span>
            </div>
            {onOrder && (
              <Button icon={ShoppingCart} onClick={() => onOrder(link)}>
                Sipariş Ver
              </Button>
            )}
            <span className="text-faint text-sm tabular-nums">{toTrDateString(link.linkedAt)}</span>
            <IconButton icon={Unlink} label="Bağlantıyı kaldır" onClick={() => onRemove(link)} />
          </li>
        ))}
      </ul>
    </section>
  )
