/*
 * Assigns a courier to an order, or hands the order to another one. The selection starts with the
 * courier who already has the order, and `useFleetOrderWrite` sends the choice and handles its
 * outcome. A missing choice is refused here, before any request, and is shown in the same place as
 * a failed write.
 */
import { useMemo, useState } from 'react'
import { fleetApi, fleetCourierChoicesQuery } from '@/services/api/fleet'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useChoices } from '@/ui/useChoices'
import { withSelectedOption } from '@/utils/lists'
import type { OrderDialogProps } from './orderDialogProps'
import { useFleetOrderWrite } from './useFleetOrderWrite'

export function FleetOrderAssignDialog({ order, onClose }: OrderDialogProps) {
  const { assignedFleetCourierId, assignedFleetCourierName } = order
  // Null until the user chooses, so that `courierId` falls back to the assigned courier, and to ""
  // if there is none.
  const [chosen, choose] = useState<string | null>(null)
  const [refusal, setRefusal] = useState<string>()
  const courierId = chosen ?? assignedFleetCourierId ?? ''
  // Gets the selected id as well as the query. `withSelectedOption` below also receives the id and
  // name of the current courier, who may not be among the loaded rows.
  const couriers = useChoices(fleetCourierChoicesQuery(), courierId)
  // Keeps the same array of options between renders until the rows change.
  const options = useMemo(
    () =>
      couriers.rows.map(({ id, fullName, isOnline, phone }) => ({
        value: id,
        label: isOnline ? `${fullName} (çevrimiçi)` : fullName,
        subLabel: phone,
      })),
    [couriers.rows],
  )
  const assign = useFleetOrderWrite({
    order,
    // Passes the order as the dialog holds it, not just its id.
    send: (id: string) => fleetApi.assignManagedOrder(order, id),
    // The same courier, chosen again, must not get back an order that was delivered meanwhile.
    isDone: (now, id) => now.assignedFleetCourierId === id && id !== assignedFleetCourierId,
    done: 'Kurye atandı',
    failed: 'Kurye atanırken hata oluştu',
    onClose,
  })
  const submit = () => {
    // A valid choice also clears the earlier refusal. It takes precedence over `assign.failure`,
    // so a leftover one would hide the real error of the write.
    setRefusal(courierId ? undefined : 'Lütfen bir kurye seçin')
    if (courierId) assign.run(courierId)
  }
  return (
    <RecordDialog
      title="Kurye Ata / Yönlendir"
      subtitle={`${order.tenantName || '—'} — ${order.orderNo || '—'}`}
      save={assign}
      error={refusal ?? assign.failure}
      submitLabel="Ata"
      savingLabel="Ata"
      onSubmit={submit}
      onClose={onClose}
    >
      {assignedFleetCourierName && <p className="mb-4">Mevcut kurye: {assignedFleetCourierName}</p>}
      <FormField label="Kurye Seç" required>
        <SearchableSelect
          {...couriers.list}
          options={withSelectedOption(options, courierId, assignedFleetCourierName)}
          placeholder="— Kurye seçin —"
          onChange={choose}
        />
      </FormField>
    </RecordDialog>
  )
}
