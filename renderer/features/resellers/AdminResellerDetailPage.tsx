import { useQuery } from '@tanstack/react-query'
import { ArrowLeft } from 'lucide-react'
import { useNavigate, useParams } from 'react-router'
import { type ResellerDetail, type ResellerStats, resellerDetailQuery } from '@/services/api/resellers'
import { IconButton } from '@/ui/Button'
import { FigureCard } from '@/ui/FigureCard'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { AdminsCard } from './detail/AdminsCard'
import { InfoCard } from './detail/InfoCard'
import { StatusCard } from './detail/StatusCard'
import { AssignCard, AssignedCard } from './detail/TenantsCard'
import { WindowsAppCard } from './detail/WindowsAppCard'
import { ResellerStatusBadge } from './resellerStatus'

export default function AdminResellerDetailPage() {
  const { id = '' } = useParams()
  return (
    <QueryView
      query={useQuery({ ...resellerDetailQuery(id), enabled: id !== '' })}
      loading={<PageLoader />}
      errorTitle="Bayi yüklenemedi"
      errorText="Bayi bilgileri yüklenirken hata oluştu."
    >
      {/* The `key` resets all forms for another reseller: values typed for one must not be saved for the other. */}
      {detail => <ResellerRecord key={id} {...detail} />}
    </QueryView>
  )
}

function ResellerRecord({ reseller, stats }: ResellerDetail) {
  const navigate = useNavigate()
  const { id, name, brandName, slug } = reseller
  return (
    <>
      <div className="flex items-start gap-2">
        <IconButton
          icon={ArrowLeft}
          label="Bayilere dön"
          className="mt-1"
          onClick={() => navigate('/admin/resellers')}
        />
        <div className="min-w-0 flex-1">
          <PageHeader title={name} subtitle={`${brandName} · ${slug}`}>
            <ResellerStatusBadge reseller={reseller} />
          </PageHeader>
        </div>
      </div>
      {stats && <Counts stats={stats} />}
      <div className="grid items-start gap-4 cw-lg:grid-cols-[minmax(0,2fr)_minmax(0,1fr)]">
        <div className="min-w-0 space-y-4">
          <InfoCard reseller={reseller} />
          <AdminsCard resellerId={id} />
          <AssignedCard resellerId={id} />
          <AssignCard resellerId={id} />
        </div>
        <div className="min-w-0 space-y-4">
          <StatusCard reseller={reseller} />
          <WindowsAppCard reseller={reseller} />
        </div>
      </div>
    </>
  )
}

const Counts = ({ stats }: { stats: ResellerStats }) => (
  <div className="mb-4 grid grid-cols-2 gap-4 cw-sm:grid-cols-4">
    <FigureCard label="Toplam İşletme" value={stats.totalTenants} />
    <FigureCard label="Aktif" tone="green" value={stats.activeTenants} />
    <FigureCard label="Askıda" tone="red" value={stats.suspendedTenants} />
    <FigureCard label="Bayi Admin" tone="indigo" value={stats.adminUserCount} />
  </div>
)
