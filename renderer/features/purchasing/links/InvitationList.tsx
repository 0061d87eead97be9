import { useQuery } from '@tanstack/react-query'
import { toast } from 'react-hot-toast'
import {
  type SupplierInvitation,
  supplierCustomerLinksApi,
  supplierInvitationsQuery,
} from '@/services/api/supplierLinks'
import { Button } from '@/ui/Button'
import { CopyIconButton } from '@/ui/CopyIconButton'
import { type Column, DataTable } from '@/ui/DataTable'
import { QueryView } from '@/ui/QueryView'
import { statusPill } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { toTrDateString } from '@/utils/dates'

const ACTIVE = 'Aktif'

const InvitationBadge = statusPill(
  {
    [ACTIVE]: ['green', 'Aktif'],
    Kullanildi: ['blue', 'Kullanıldı'],
    'Suresi Doldu': ['amber', 'Süresi Doldu'],
    'Iptal Edildi': ['red', 'İptal Edildi'],
  },
  { unknownLabel: String },
)

export function InvitationList() {
  const invitations = useQuery(supplierInvitationsQuery())
  const cancel = useWrite({
    send: (id: string) => supplierCustomerLinksApi.cancelInvitation(id),
    changes: ['businesses'],
    done: 'Davet kodu iptal edildi',
    failed: 'İptal edilemedi',
  })
  const cancellation: Column<SupplierInvitation> = {
    header: 'İşlem',
    isActions: true,
    cell: ({ id, statusName }) =>
      statusName === ACTIVE && (
        <Button look="secondary" size="sm" onClick={() => cancel.run(id)}>
          İptal
        </Button>
      ),
  }
  return (
    <QueryView query={invitations} errorText="Davet kodları yüklenemedi" empty="Henüz davet kodu oluşturmadınız">
      {rows => <DataTable label="Davet Kodlarım" rows={rows} columns={[...COLUMNS, cancellation]} />}
    </QueryView>
  )
}

const Code = ({ code }: { code: string }) => (
  <span className="inline-flex items-center gap-1 whitespace-nowrap font-mono">
    {code}
    <CopyIconButton
      text={code}
      label="Kodu kopyala"
      onCopied={() => toast.success('Kod kopyalandı')}
      onRefused={() => toast.error('Kopyalanamadı — kodu elle seçip kopyalayın.')}
    />
  </span>
)

const COLUMNS: Column<SupplierInvitation>[] = [
  { header: 'Kod', cell: ({ code }) => <Code code={code} /> },
  { header: 'Durum', from: 'xs', cell: ({ statusName }) => <InvitationBadge value={statusName} /> },
  { header: 'Açıklama', from: 'sm', cell: ({ description }) => description || '-' },
  { header: 'Kullanan', from: 'md', cell: ({ usedByTenantName }) => usedByTenantName || '-' },
  { header: 'Bitiş', from: 'sm', cell: ({ expiresAt }) => toTrDateString(expiresAt) },
  { header: 'Oluşturulma', from: 'lg', cell: ({ createdAt }) => toTrDateString(createdAt) },
]
