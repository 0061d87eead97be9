/*
 * Lists the vehicle classes as cards in their set order, with a button that opens the form for a
 * new class. The query result passes through QueryView to `inOrder`, and each sorted class becomes
 * a `VehicleClassCard`. The create handler, the card actions and the dialogs come from one
 * `useRentalDialogs` call, so they share its state.
 */
import { useQuery } from '@tanstack/react-query'
import { CarFront, Plus, Tags } from 'lucide-react'
import type { ReactNode } from 'react'
import { type VehicleClass, vehicleClassesApi, vehicleClassesQuery } from '@/services/api/rentacar'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { RecordCard } from '@/ui/RecordCard'
import { recordIn } from '@/ui/useFreshRecord'
import { VehicleClassFormModal } from './setup/VehicleClassFormModal'
import { useRentalDialogs } from './useRentalDialogs'

/**
 * Sorts a copy with `toSorted`, because the array belongs to the query cache and must not be
 * changed in place. A class without `sortOrder` counts as 0: orders 2, none and 1 come out as
 * none, 1, 2. Classes with equal numbers keep the order they arrived in.
 */
const inOrder = (classes: readonly VehicleClass[]) =>
  classes.toSorted((a, b) => (a.sortOrder ?? 0) - (b.sortOrder ?? 0))

export default function RentacarClassesPage() {
  // The dialogs look a class up by id in the list query itself, and the same query feeds the cards
  // below.
  const { create, actionsOf, dialogs } = useRentalDialogs(
    VehicleClassFormModal,
    id => recordIn(vehicleClassesQuery(), id),
    ({ id, name }) => ({
      title: 'Sınıfı Sil',
      message: `"${name}" sınıfını silmek istediğinize emin misiniz?`,
      send: () => vehicleClassesApi.delete(id),
      done: 'Araç sınıfı silindi',
      failed: 'Araç sınıfı silinirken hata oluştu',
    }),
  )
  return (
    <>
      <PageHeader title="Araç Sınıfları" subtitle="Segment / kategori tanımları (Ekonomik, SUV, vb.)">
        <Button icon={Plus} onClick={create}>
          Yeni Sınıf
        </Button>
      </PageHeader>
      <QueryView
        query={useQuery(vehicleClassesQuery())}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Araç sınıfları yüklenemedi"
        empty={<EmptyState icon={Tags} title="Araç sınıfı bulunamadı" />}
      >
        {classes => (
          <ul className="card-grid">
            {inOrder(classes).map(one => (
              <VehicleClassCard key={one.id} {...one} actions={actionsOf(one)} />
            ))}
          </ul>
        )}
      </QueryView>
      {dialogs}
    </>
  )
}

/**
 * A class without an `isActive` value is treated as active. The badge appears on inactive classes
 * alone, so an active card has no status mark.
 */
const VehicleClassCard = ({
  name,
  code,
  description,
  isActive = true,
  actions,
}: VehicleClass & { actions: ReactNode }) => (
  <RecordCard isActive={isActive} className="gap-2">
    <div className="flex items-start gap-3">
      <CarFront size={24} aria-hidden className="mt-1 shrink-0 text-faint" />
      <div className="mr-auto min-w-0">
        <h2 className="font-semibold wrap-anywhere">{name}</h2>
        <p className="text-faint text-sm">Kod: {code}</p>
      </div>
      {!isActive && <ActiveBadge isActive={false} />}
      {actions}
    </div>
    {description && <p className="line-clamp-2 text-muted">{description}</p>}
  </RecordCard>
)
