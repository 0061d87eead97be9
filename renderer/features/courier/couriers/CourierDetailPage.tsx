import { useQuery } from '@tanstack/react-query'
import { ArrowLeft, Star } from 'lucide-react'
import { useState } from 'react'
import { useNavigate, useParams } from 'react-router'
import { type Courier, courierQuery } from '@/services/api/couriers'
import { EMPLOYMENT_TYPE_LABELS } from '@/services/enums/courier'
import { useIsOwner } from '@/services/session'
import { IconButton } from '@/ui/Button'
import { Link } from '@/ui/Link'
import { Panel } from '@/ui/Panel'
import { TabBar } from '@/ui/TabBar'
import { ToneBadge, ToneDot } from '@/ui/ToneBadge'
import { toTrDateString } from '@/utils/dates'
import { formatTlPrice } from '@/utils/money'
import { formatNumber, formatPercent, readNumber } from '@/utils/numbers'
import { Facts } from '../order/Facts'
import { CourierStatusBadge, courierName, courierTypeName, courierTypeTone, vehicleTypeName } from '../orderLabels'
import { RecordFrame } from '../RecordFrame'
import { CourierOrderHistory } from './CourierOrderHistory'
import { CourierStatusSelect } from './CourierStatusSelect'

const COURIERS_PATH = '/courier/couriers'

const TABS = [
  { key: 'facts', label: 'Bilgiler' },
  { key: 'orders', label: 'Siparis Gecmisi' },
] as const

export default function CourierDetailPage() {
  const { id = '' } = useParams()
  return (
    <RecordFrame
      query={useQuery(courierQuery(id))}
      missing="Kurye bulunamadi."
      errorText="Kurye yüklenemedi."
      back={{ path: COURIERS_PATH, label: 'Kuryelere don' }}
    >
      {courier => <CourierDetail key={courier.id} courier={courier} />}
    </RecordFrame>
  )
}

function CourierDetail({ courier }: { courier: Courier }) {
  const navigate = useNavigate()
  const isOwner = useIsOwner()
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('facts')
  return (
    <>
      <header className="mb-4 flex flex-wrap items-center gap-3">
        <IconButton icon={ArrowLeft} label="Kuryelere don" onClick={() => navigate(COURIERS_PATH)} />
        <div className="mr-auto min-w-0">
          <h1 className="flex flex-wrap items-center gap-3 font-semibold text-2xl">
            {courierName(courier)} <CourierStatusBadge value={courier.status} />
            <ToneBadge tone={courier.isOnline ? 'green' : 'gray'}>{courier.isOnline ? 'Online' : 'Offline'}</ToneBadge>
          </h1>
          <p className="mt-1 text-muted">Kayit: {toTrDateString(courier.createdAt)}</p>
        </div>
        {isOwner && (
          <div className="flex items-center gap-2">
            <span className="text-muted">Durumu Degistir:</span>
            <CourierStatusSelect courier={courier} label="Durumu Degistir" />
          </div>
        )}
      </header>
      <div className="mb-4">
        <TabBar ariaLabel="Kurye" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      {tab === 'facts' ? <CourierFacts courier={courier} /> : <CourierOrderHistory courierId={courier.id} />}
    </>
  )
}

const employmentNames: Partial<Record<number, string>> = EMPLOYMENT_TYPE_LABELS

const CourierFacts = ({ courier }: { courier: Courier }) => (
  <div className="grid items-start gap-4 cw-md:grid-cols-2">
    <Facts
      title="Kisisel Bilgiler"
      rows={{
        Ad: courier.firstName,
        Soyad: courier.lastName,
        'E-posta': courier.email || '-',
        Telefon: courier.phone || '-',
        'Kurye Tipi': (
          <ToneBadge tone={courierTypeTone(courier.courierType)}>{courierTypeName(courier.courierType)}</ToneBadge>
        ),
        'Calisma Tipi': employmentNames[courier.employmentType ?? -1] ?? courier.employmentType ?? '-',
      }}
    />
    <Facts
      title="Arac Bilgileri"
      rows={{
        'Arac Tipi': vehicleTypeName(courier.vehicleType),
        Plaka: courier.vehiclePlate || '-',
        Model: courier.vehicleModel || '-',
        'Son Konum': positionText(courier),
      }}
    />
    <PayFacts courier={courier} />
    <Facts
      title="Performans"
      rows={{
        'Ortalama Puan': (
          <span className="inline-flex items-center gap-1">
            <Star size={16} aria-hidden className="fill-amber text-amber" /> {formatNumber(courier.rating, 1)}
          </span>
        ),
        'Toplam Teslimat': courier.totalDeliveries,
        'Musaitlik Durumu': (
          <>
            <ToneDot tone={courier.isAvailable ? 'green' : 'gray'} /> {courier.isAvailable ? 'Musait' : 'Musait Degil'}
          </>
        ),
        'Aktif Siparis': courier.currentOrderId && (
          <Link to={`/courier/orders/${courier.currentOrderId}`} className="text-accent-ink hover:underline">
            #{courier.currentOrderId.slice(0, 8)}
          </Link>
        ),
      }}
    />
  </div>
)

function positionText({ currentLatitude, currentLongitude }: Courier) {
  const [north, east] = [readNumber(currentLatitude), readNumber(currentLongitude)]
  return north !== undefined && east !== undefined && `${north.toFixed(5)}, ${east.toFixed(5)}`
}

function PayFacts({ courier: { commissionRate, monthlySalary, perDeliveryFee } }: { courier: Courier }) {
  if (!commissionRate && !monthlySalary && !perDeliveryFee)
    return <Panel title="Finansal Bilgiler" empty="Finansal bilgi girilmemis." />
  return (
    <Facts
      title="Finansal Bilgiler"
      rows={{
        'Komisyon Orani': Boolean(commissionRate) && formatPercent(commissionRate),
        'Aylik Maas': Boolean(monthlySalary) && formatTlPrice(monthlySalary),
        'Teslimat Basina': Boolean(perDeliveryFee) && formatTlPrice(perDeliveryFee),
      }}
    />
  )
}
