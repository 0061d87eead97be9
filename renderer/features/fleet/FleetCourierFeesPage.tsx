import { useQuery } from '@tanstack/react-query'
import { Pencil } from 'lucide-react'
import { useState } from 'react'
import { type RestaurantCourierFee, restaurantFeeQuery, restaurantFeesQuery } from '@/services/api/fleet'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditedRecord } from '@/ui/EditedRecord'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatLira } from '@/utils/money'
import { formatFeeTiers } from './fees/feeTiers'
import { RestaurantCourierFeeDialog } from './fees/RestaurantCourierFeeDialog'

export default function FleetCourierFeesPage() {
  const [edited, setEdited] = useState<RestaurantCourierFee | null>(null)
  const close = () => setEdited(null)
  const columns: Column<RestaurantCourierFee>[] = [
    ...COLUMNS,
    {
      header: 'İşlem',
      isActions: true,
      cell: fee => (
        <Button look="secondary" size="sm" icon={Pencil} title="Düzenle" onClick={() => setEdited(fee)}>
          Düzenle
        </Button>
      ),
    },
  ]
  return (
    <>
      <PageHeader title="Kurye Ücretleri" />
      <Explanation />
      <QueryView
        query={useQuery(restaurantFeesQuery())}
        errorText="Kurye ücretleri yüklenirken hata oluştu."
        empty="Filonuza bağlı restoran bulunamadı."
      >
        {fees => (
          <DataTable label="Kurye Ücretleri" rows={fees} columns={columns} rowKey={({ tenantId }) => tenantId} />
        )}
      </QueryView>
      {edited && (
        <EditedRecord
          query={restaurantFeeQuery(edited.tenantId)}
          title={`Kurye Ücreti — ${edited.tenantName || '—'}`}
          errorText="Kurye ücreti yüklenemedi."
          onClose={close}
        >
          {fee => <RestaurantCourierFeeDialog fee={fee} onClose={close} />}
        </EditedRecord>
      )}
    </>
  )
}

const Explanation = () => (
  <div className="mb-4 space-y-1 rounded-lg bg-blue-soft px-4 py-3 text-blue-ink text-sm">
    <p>
      Her restoranın bir <strong>taban ücreti</strong> ve isteğe bağlı <strong>mesafe kademeleri</strong> vardır.
      Siparişin mesafesi bir kademeye düşerse o kademenin ücreti, hiçbirine düşmezse veya mesafe bilinmiyorsa taban
      ücret uygulanır.
    </p>
    <p>
      Kademe "X km'ye kadar Y ₺" diye okunur. "km'ye kadar" alanı boş bırakılan kademe "ve üzeri" (üst sınırsız)
      sayılır; en fazla bir tane olabilir.
    </p>
    <p>
      Sipariş havuza gönderildiğinde kurye ücreti bu ayardan otomatik hesaplanır; restoranın girdiği kurye ücreti
      dikkate alınmaz.
    </p>
  </div>
)

const COLUMNS: Column<RestaurantCourierFee>[] = [
  { header: 'Restoran', cell: ({ tenantName }) => tenantName || '—' },
  { header: 'Taban Ücret', className: 'money', cell: ({ baseFee }) => formatLira(baseFee) },
  {
    header: 'Mesafe Kademeleri',
    cell: ({ tiers }) =>
      tiers?.length ? (
        <>
          <ToneBadge tone="indigo">{tiers.length} kademe</ToneBadge>
          <span className="block text-muted text-sm tabular-nums">{formatFeeTiers(tiers)}</span>
        </>
      ) : (
        <span className="text-faint">Kademe yok (taban ücret)</span>
      ),
  },
  { header: 'Durum', from: 'md', cell: fee => <FeeStatus fee={fee} /> },
]

const FeeStatus = ({ fee: { hasConfig, isActive } }: { fee: RestaurantCourierFee }) => {
  if (!hasConfig) return <ToneBadge tone="amber">Yapılandırılmadı</ToneBadge>
  return isActive ? <ToneBadge tone="green">Aktif</ToneBadge> : <ToneBadge tone="gray">Pasif</ToneBadge>
}
