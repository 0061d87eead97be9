import { type Courier, couriersApi } from '@/services/api/couriers'
import { COURIER_STATUS_LABELS } from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import { SelectInput } from '@/ui/SelectInput'
import { useStatusCheck } from '@/ui/useStatusCheck'
import { useWrite } from '@/ui/useWrite'

const OPTIONS = toSelectOptions(COURIER_STATUS_LABELS)

interface CourierStatusSelectProps {
  courier: Pick<Courier, 'id' | 'status'>
  label: string
}

/** Sends a chosen status at once, but shows the stored one until the server has accepted the change. */
export function CourierStatusSelect({ courier: { id, status }, label }: CourierStatusSelectProps) {
  const checkStatus = useStatusCheck(status)
  const change = useWrite({
    async send(chosen: number) {
      // The status also decides whether the courier may sign in.
      checkStatus((await couriersApi.getCourierById(id)).status, chosen)
      return couriersApi.updateStatus(id, chosen)
    },
    changes: ['couriers'],
    failed: 'Kurye durumu güncellenemedi',
  })
  return (
    <SelectInput
      aria-label={label}
      className="w-40!"
      options={OPTIONS}
      value={String(status)}
      disabled={change.isPending}
      onChange={event => change.run(Number(event.target.value))}
    />
  )
}
