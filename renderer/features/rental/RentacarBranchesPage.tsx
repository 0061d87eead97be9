/*
 * Shows the rental branches as cards and lets the user add, edit and delete them. The page holds
 * no state of its own: `useRentalDialogs` supplies the function that starts a new branch, the
 * actions for each card and the dialogs to render, while `QueryView` chooses between loading,
 * error, empty and filled views. The list and the lookup of a single branch use the same query, so
 * both work on the same data.
 */
import { useQuery } from '@tanstack/react-query'
import { MapPin, Phone, Plus } from 'lucide-react'
import type { ReactNode } from 'react'
import { type RentalBranch, rentalBranchesApi, rentalBranchesQuery } from '@/services/api/rentacar'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { RecordCard } from '@/ui/RecordCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { recordIn } from '@/ui/useFreshRecord'
import { joined } from '@/utils/text'
import { RentalBranchFormModal } from './setup/RentalBranchFormModal'
import { useRentalDialogs } from './useRentalDialogs'

export default function RentacarBranchesPage() {
  // The three arguments are the form to open, a way to find a branch by its id, and the texts and
  // request for deleting one.
  const { create, actionsOf, dialogs } = useRentalDialogs(
    RentalBranchFormModal,
    id => recordIn(rentalBranchesQuery(), id),
    ({ id, name }) => ({
      title: 'Lokasyonu Sil',
      message: `"${name}" lokasyonunu silmek istediğinize emin misiniz?`,
      // Wrapped in a function, so building the confirmation doesn't delete anything yet; the
      // request starts when `send` is called.
      send: () => rentalBranchesApi.delete(id),
      done: 'Lokasyon silindi',
      failed: 'Lokasyon silinirken hata oluştu',
    }),
  )
  // `dialogs` stands outside `QueryView`, so a new branch can be created while the list is empty
  // or failed to load, and an open dialog doesn't depend on which view is shown.
  return (
    <>
      <PageHeader title="Lokasyonlar / Şubeler" subtitle="Teslim alma ve teslim etme noktaları">
        <Button icon={Plus} onClick={create}>
          Yeni Lokasyon
        </Button>
      </PageHeader>
      <QueryView
        query={useQuery(rentalBranchesQuery())}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Lokasyonlar yüklenemedi"
        empty={<EmptyState icon={MapPin} title="Lokasyon bulunamadı" />}
      >
        {branches => (
          <ul className="card-grid">
            {branches.map(branch => (
              <BranchCard key={branch.id} branch={branch} actions={actionsOf(branch)} />
            ))}
          </ul>
        )}
      </QueryView>
      {dialogs}
    </>
  )
}

/**
 * Shows only the details that are filled in. The actions come ready-made from the page, so the
 * card needs to know nothing about dialogs.
 */
function BranchCard({ branch, actions }: { branch: RentalBranch; actions: ReactNode }) {
  // A branch that comes without `isActive` counts as active; the default applies to undefined
  // only, not to null.
  const { name, address, phone, isPickupPoint, isDropoffPoint, isActive = true } = branch
  // If this comes out empty, the line below the name is left out.
  const place = joined(', ', branch.district, branch.city)
  return (
    <RecordCard isActive={isActive} className="gap-2">
      <div className="flex items-start gap-3">
        <MapPin size={24} aria-hidden className="mt-1 shrink-0 text-faint" />
        <div className="mr-auto min-w-0">
          <h2 className="font-semibold wrap-anywhere">{name}</h2>
          {place && <p className="text-faint text-sm">{place}</p>}
        </div>
        {actions}
      </div>
      {address && <p className="line-clamp-2 text-muted">{address}</p>}
      {phone && (
        <p className="flex items-center gap-2 text-muted">
          <Phone size={14} aria-hidden /> {phone}
        </p>
      )}
      <div className="mt-auto flex flex-wrap gap-2">
        {isPickupPoint && <ToneBadge tone="green">Teslim Alma</ToneBadge>}
        {isDropoffPoint && <ToneBadge tone="blue">Teslim Etme</ToneBadge>}
      </div>
    </RecordCard>
  )
}
