/*
 * Lists the salon's units as cards and opens the dialogs that belong to them. Creating, editing
 * and deleting run through useRecordDialogs, whereas the staff dialog is controlled here by the id
 * of the unit it was opened for. That unit is looked up again in the query's data on each render,
 * so a refreshed list reaches the open dialog.
 */
import { useQuery } from '@tanstack/react-query'
import { Armchair, Plus } from 'lucide-react'
import { useState } from 'react'
import { allUnitsQuery, chairsApi } from '@/services/api/units'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { UnitCard } from './UnitCard'
import { UnitFormModal } from './UnitFormModal'
import { UnitStaffAssignModal } from './UnitStaffAssignModal'

export default function UnitsPage() {
  const units = useQuery(allUnitsQuery())
  const { create, edit, askToDelete, dialogs } = useRecordDialogs({
    queryOf: id => recordIn(allUnitsQuery(), id),
    title: 'Birimi Düzenle',
    errorText: 'Birim yüklenemedi',
    // One form serves both uses; for a new record unit is undefined, and the form then creates
    // instead of updating.
    form: (unit, onClose) => <UnitFormModal unit={unit} onClose={onClose} />,
    deletionOf: ({ id, name }) => ({
      title: 'Birimi Sil',
      message: `"${name}" birimini silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`,
      confirmText: 'Evet, Sil',
      // Units also matter to the calendar, so their writes name that subject besides the settings,
      // as the other unit writes do.
      send: () => chairsApi.delete(id),
      changes: ['settings', 'calendar'],
      done: 'Birim başarıyla silindi',
      failed: 'Birim silinirken hata oluştu',
      closesOnFailure: true,
    }),
  })
  // Only the id: the dialog stays open over several changes and must show each of them.
  const [staffedId, setStaffedId] = useState<string | null>(null)
  // Undefined while no id is set, while the list has no data, and when the unit is no longer in
  // the list. In each of these cases the staff dialog isn't rendered, so it never gets a unit that
  // doesn't exist.
  const staffed = units.data?.find(({ id }) => id === staffedId)
  return (
    <>
      <PageHeader title="Birimler" subtitle="Koltuk, oda, salon ve bölümleri yönetin">
        <Button icon={Plus} onClick={create}>
          Yeni Birim
        </Button>
      </PageHeader>
      <QueryView
        query={units}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Birimler yüklenemedi"
        empty={<EmptyState icon={Armchair} title="Birim bulunamadı" />}
      >
        {all => (
          <ul className="grid gap-4 cw-sm:grid-cols-2 cw-lg:grid-cols-3 cw-xl:grid-cols-4">
            {all.map(unit => (
              <UnitCard
                key={unit.id}
                unit={unit}
                onEdit={() => edit(unit)}
                onDelete={() => askToDelete(unit)}
                onAssign={() => setStaffedId(unit.id)}
              />
            ))}
          </ul>
        )}
      </QueryView>
      {dialogs}
      {staffed && <UnitStaffAssignModal unit={staffed} onClose={() => setStaffedId(null)} />}
    </>
  )
}
