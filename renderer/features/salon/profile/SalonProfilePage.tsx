import { useQuery } from '@tanstack/react-query'
import { type SalonProfile, salonProfileQuery } from '@/services/api/salons'
import { useAuthStore } from '@/services/session'
import { FigureCard } from '@/ui/FigureCard'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { formatNumber } from '@/utils/numbers'
import { GalleryCard } from './GalleryCard'
import { ProfileForm } from './ProfileForm'
import { SectorPicker } from './SectorPicker'

/** The signed-in user's own business, also while they work inside another one. */
export default function SalonProfilePage() {
  const tenantId = useAuthStore(session => session.user?.tenantId) ?? ''
  const isElsewhere = useAuthStore(session => session.originalTenant !== null)
  const profile = useQuery(salonProfileQuery(tenantId))
  return (
    <>
      <PageHeader title="Profil Bilgileri" subtitle="Firma bilgilerini, vergi bilgilerini ve görselleri yönetin" />
      <QueryView
        query={profile}
        loading={<PageLoader />}
        errorTitle="Profil yuklenemedi"
        errorText="İşletme profili yuklenirken bir hata olustu."
      >
        {loaded => (
          <div className="space-y-6">
            <Counters profile={loaded} />
            <Panel title="İşletme Bilgileri">
              <ProfileForm tenantId={tenantId} profile={loaded} />
              {/* Inside another business, the server would return the sectors of that business. */}
              {!isElsewhere && <SectorPicker />}
            </Panel>
            <GalleryCard salonId={tenantId} images={loaded.images ?? []} />
          </div>
        )}
      </QueryView>
    </>
  )
}

const Counters = ({ profile: { postsCount, reelsCount, rating, reviewCount } }: { profile: SalonProfile }) => (
  <div className="grid grid-cols-2 gap-4 cw-md:grid-cols-4">
    <FigureCard label="Paylasimlar" value={postsCount ?? 0} />
    <FigureCard label="Reels" value={reelsCount ?? 0} />
    <FigureCard label="Puan" value={rating == null ? '-' : formatNumber(rating, 1)} />
    <FigureCard label="Degerlendirme" value={reviewCount ?? 0} />
  </div>
)
