/*
 * Shows a salon's campaigns in two groups, active and past, and opens the dialogs that create and
 * delete them. One query feeds both groups, which are split by `isActive` alone and not by the
 * campaign's dates. Two independent states drive the dialogs: a flag for creating, and the
 * campaign itself for deleting. Deletion happens only after the user confirms.
 */
import { useQuery } from '@tanstack/react-query'
import { Megaphone, Plus } from 'lucide-react'
import { useState } from 'react'
import { allCampaignsQuery, type Campaign, campaignsApi } from '@/services/api/campaigns'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { CampaignFormModal } from './CampaignFormModal'
import { SalonCampaignCard } from './SalonCampaignCard'

export default function CampaignsPage() {
  const campaigns = useQuery(allCampaignsQuery())
  // The form is mounted only while this is true, so each opening starts from fresh values and a
  // cancelled draft isn't kept.
  const [isCreating, setCreating] = useState(false)
  // Holds the whole campaign because the dialog needs its title for the question and its id for
  // the request. Null means that no dialog is open.
  const [toDelete, setToDelete] = useState<Campaign | null>(null)
  return (
    <>
      <PageHeader title="Kampanyalar" subtitle="Kampanya ve promosyon yönetimi">
        <Button icon={Plus} onClick={() => setCreating(true)}>
          Yeni Kampanya
        </Button>
      </PageHeader>
      <QueryView
        query={campaigns}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Kampanyalar yüklenemedi"
        empty={<EmptyState icon={Megaphone} title="Kampanya bulunamadı" />}
      >
        {all => (
          <div className="space-y-6">
            <Section
              title="Aktif Kampanyalar"
              campaigns={all.filter(({ isActive }) => isActive)}
              onDelete={setToDelete}
            />
            <Section
              title="Geçmiş Kampanyalar"
              campaigns={all.filter(({ isActive }) => !isActive)}
              onDelete={setToDelete}
            />
          </div>
        )}
      </QueryView>
      {isCreating && <CampaignFormModal onClose={() => setCreating(false)} />}
      {toDelete && (
        <ConfirmWrite
          title="Kampanyayı Sil"
          message={`"${toDelete.title}" kampanyasını silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={() => campaignsApi.delete(toDelete.id)}
          changes={['store']}
          done="Kampanya silindi"
          failed="Kampanya silinirken hata oluştu"
          onClose={() => setToDelete(null)}
        />
      )}
    </>
  )
}

interface SectionProps {
  title: string
  campaigns: readonly Campaign[]
  /**
   * Only asks for a deletion: the page passes `setToDelete`, which opens the confirmation.
   */
  onDelete: (campaign: Campaign) => void
}

/**
 * An empty group renders nothing, heading included. If all campaigns are active, the past section
 * is simply absent.
 */
const Section = ({ title, campaigns, onDelete }: SectionProps) =>
  campaigns.length > 0 && (
    <section>
      <h2 className="mb-3 font-semibold text-lg">{title}</h2>
      <ul className="card-grid">
        {campaigns.map(campaign => (
          <SalonCampaignCard key={campaign.id} campaign={campaign} onDelete={() => onDelete(campaign)} />
        ))}
      </ul>
    </section>
  )
