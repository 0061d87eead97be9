/*
 * Lets the user assign an order to a courier, through two dialogs that differ in whom they offer.
 * Both rest on useAssignment, which fetches the order anew, holds the chosen courier id and
 * prepares the write together with the common dialog props. Each dialog then runs its own courier
 * query and reports the choice back through choose. The write also carries the order's status and
 * courier as the user saw them, so a change made by someone else in the meantime can be told apart
 * from an ordinary failure.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type CourierOrder, courierOrderQuery, courierOrdersApi } from '@/services/api/courierOrders'
import { couriersQuery } from '@/services/api/couriers'
import { CourierType, CourierOrderStatus as Status } from '@/services/enums/courier'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { factsIn } from '@/ui/seenFacts'
import { ToneDot } from '@/ui/ToneBadge'
import { formatNumber } from '@/utils/numbers'
import { joined } from '@/utils/text'
import { closeIfChanged, useOrderAction } from '../orderActions'
import { courierName } from '../orderLabels'

interface AssignCourierProps {
  order: CourierOrder
  onClose: () => void
}

/**
 * Shows nothing for an order without a courier. The name comes from the freshly fetched order, so
 * it can appear shortly after the dialog opens.
 */
const CurrentCourier = ({ order: { assignedCourierName } }: Pick<AssignCourierProps, 'order'>) =>
  assignedCourierName && <p className="mb-4">Mevcut kurye: {assignedCourierName}</p>

/**
 * The facts that an assignment rests on. Up to `SearchingCourier` all statuses count as one: an order without a courier
 * may move on in the kitchen meanwhile.
 */
const deliveryOf = (orderId: string) =>
  factsIn(courierOrderQuery(orderId), ({ status, assignedCourierId }) => [
    Math.max(status, Status.SearchingCourier),
    assignedCourierId,
  ])

/** Fetches the order: the list behind the dialog may not know yet that a colleague has assigned a courier. */
function useAssignment({ order: listed, onClose }: AssignCourierProps, courierType?: CourierType.Staff) {
  // The listed order fills in until the query has data, so the dialog has a title and subtitle
  // from the first render.
  const { data: order = listed } = useQuery(courierOrderQuery(listed.id))
  // The empty string stands for no choice yet. It keeps the submit button disabled and stops
  // onSubmit from sending.
  const [courierId, choose] = useState('')
  const save = useOrderAction({
    // The parameter is the id handed to run, so the request uses the choice made at the moment of
    // submitting. The courier type is undefined unless the calling dialog sets it.
    send: (chosenId: string) => courierOrdersApi.assignCourier(order.id, { courierId: chosenId, courierType }),
    seen: deliveryOf(order.id),
    failed: 'Kurye atanamadı.',
    onClose,
    // A failure goes through closeIfChanged with the dialog's own onClose, because a choice made
    // for an order that has since changed no longer rests on what is shown.
    onFailed: error => closeIfChanged(error, onClose),
  })
  return {
    order,
    courierId,
    choose,
    dialog: {
      title: order.assignedCourierName ? 'Kurye Ata / Yönlendir' : 'Kurye Ata',
      subtitle: joined(' · ', `#${order.orderNo}`, order.customerName),
      submitLabel: 'Kurye Ata',
      savingLabel: 'Atanıyor...',
      cancelLabel: 'Vazgeç',
      canSubmit: courierId !== '',
      save,
      // Checks the choice again, since a submit need not come from the button that canSubmit
      // controls.
      onSubmit: () => courierId && save.run(courierId),
      onClose,
    },
  }
}

/**
 * The staff dialog makes this one request and offers the couriers it returns. Being online is no
 * condition here; it only appears as a sub-label, as does a current delivery.
 */
const STAFF = { courierType: CourierType.Staff, pageSize: 200 }

/** Assigns an order to one of the business's own couriers, online or not. */
export function AssignStaffCourierDialog(props: AssignCourierProps) {
  const { order, courierId, choose, dialog } = useAssignment(props, CourierType.Staff)
  return (
    <RecordDialog {...dialog}>
      <CurrentCourier order={order} />
      <QueryView
        query={useQuery(couriersQuery(STAFF))}
        loading={<LoadingState message="Kuryeler yükleniyor..." />}
        errorText="Kuryeler yüklenemedi."
        empty="Henuz kadro kuryesi bulunmuyor."
      >
        {couriers => (
          <FormField label="Kurye Seçin">
            <SearchableSelect
              placeholder="Kurye ara..."
              emptyMessage="Sonuc bulunamadi"
              options={couriers.map(courier => ({
                value: courier.id,
                label: courierName(courier),
                subLabel: joined(' · ', courier.isOnline && 'Cevrimici', courier.currentOrderId && 'Teslimatta'),
              }))}
              value={courierId}
              onChange={choose}
            />
          </FormField>
        )}
      </QueryView>
    </RecordDialog>
  )
}

const ONLINE = { isOnline: true }

/** Assigns an order to a courier who is online and available. */
export function AssignAvailableCourierDialog(props: AssignCourierProps) {
  // No courier type is passed, as the couriers offered here are not limited to staff.
  const { order, courierId, choose, dialog } = useAssignment(props)
  const couriers = useQuery({
    ...couriersQuery(ONLINE),
    // Being online is asked of the server, being available is filtered here. The comparison with
    // true also drops couriers whose availability is missing. Because select works on the query's
    // result, the cached list itself stays unfiltered for other users of the same query.
    select: online => online.filter(({ isAvailable }) => isAvailable === true),
  })
  // Radio inputs inside labels make the whole row clickable, and their shared name makes them one
  // group for the keyboard.
  return (
    <RecordDialog {...dialog}>
      <CurrentCourier order={order} />
      <QueryView
        query={couriers}
        loading={<LoadingState message="Kuryeler yükleniyor..." />}
        errorText="Kuryeler yüklenemedi."
        empty="Müsait kurye bulunamadı."
      >
        {free => (
          <div role="radiogroup" aria-label="Kurye Seçin" className="max-h-75 space-y-2 overflow-y-auto">
            {free.map(courier => (
              <label
                key={courier.id}
                className="flex cursor-pointer items-center gap-3 rounded-lg border border-line p-3 hover:bg-sunken has-checked:border-accent has-checked:bg-accent-soft"
              >
                <input
                  type="radio"
                  name="courier"
                  className="accent-accent"
                  checked={courier.id === courierId}
                  onChange={() => choose(courier.id)}
                />
                <span className="min-w-0 flex-1">
                  <span className="block font-medium">{courierName(courier)}</span>
                  <span className="text-muted text-sm">
                    {courier.totalDeliveries} teslimat - {formatNumber(courier.rating, 1)} puan
                  </span>
                </span>
                <ToneDot tone="green" />
              </label>
            ))}
          </div>
        )}
      </QueryView>
    </RecordDialog>
  )
}
