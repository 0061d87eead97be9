/*
 * Shows the rental campaigns as cards in two sections, active ones first, with a button that opens
 * the form for a new one. The cards come from `rentalCampaignsQuery`, and QueryView decides
 * between the loading message, the error text, the empty state and the sections.
 * `useRentalDialogs` gets the form, a lookup by id and the wording of the delete question. It
 * hands back the create handler, the action controls for a card and the dialogs, which must be
 * rendered for those controls to show anything.
 */
import { useQuery } from '@tanstack/react-query'
import { Megaphone, Plus } from 'lucide-react'
import { rentalCampaignsApi, rentalCampaignsQuery } from '@/services/api/rentacar'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { recordIn } from '@/ui/useFreshRecord'
import { RentalCampaignCard } from './campaigns/RentalCampaignCard'
import { RentalCampaignFormModal } from './campaigns/RentalCampaignFormModal'
import { useRentalDialogs } from './useRentalDialogs'

/** Campaigns are divided by `isActive` alone, not by their dates. */
const SECTIONS = [
  { title: 'Aktif Kampanyalar', isActive: true },
  { title: 'Geçmiş / Pasif Kampanyalar', isActive: false },
]

export default function RentacarCampaignsPage() {
  // The lookup finds a campaign by its id within the same query that fills the page, so no
  // separate query for a single campaign is used.
  const { create, actionsOf, dialogs } = useRentalDialogs(
    RentalCampaignFormModal,
    id => recordIn(rentalCampaignsQuery(), id),
    ({ id, title }) => ({
      title: 'Kampanyayı Sil',
      message: `"${title}" kampanyasını silmek istediğinize emin misiniz?`,
      send: () => rentalCampaignsApi.delete(id),
      done: 'Kampanya silindi',
      failed: 'Kampanya silinirken hata oluştu',
    }),
  )
  return (
    <>
      <PageHeader title="Kiralama Kampanyaları" subtitle="Promosyon ve indirim kodları">
        <Button icon={Plus} onClick={create}>
          Yeni Kampanya
        </Button>
      </PageHeader>
      <QueryView
        query={useQuery(rentalCampaignsQuery())}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Kampanyalar yüklenemedi"
        empty={<EmptyState icon={Megaphone} title="Kampanya bulunamadı" />}
      >
        {campaigns =>
          SECTIONS.map(({ title, isActive }) => {
            // With three active campaigns and no inactive ones, the first section gets three cards
            // and the second renders `false`, which React leaves out, heading included.
            const shown = campaigns.filter(campaign => campaign.isActive === isActive)
            return (
              shown.length > 0 && (
                <section key={title} className="mb-6">
                  <h2 className={`mb-3 font-semibold text-lg ${isActive ? '' : 'text-faint'}`}>{title}</h2>
                  <ul className="card-grid">
                    {shown.map(campaign => (
                      <RentalCampaignCard key={campaign.id} campaign={campaign} actions={actionsOf(campaign)} />
                    ))}
                  </ul>
                </section>
              )
            )
          })
        }
      </QueryView>
      {dialogs}
    </>
  )
}
