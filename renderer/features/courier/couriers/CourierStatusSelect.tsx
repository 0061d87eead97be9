import { useRef } from 'react'
import { type Courier, couriersApi } from '@/services/api/couriers'
import { COURIER_STATUS_LABELS } from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import { SelectInput } from '@/ui/SelectInput'
import { checkSeen } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'

const OPTIONS = toSelectOptions(COURIER_STATUS_LABELS)

interface CourierStatusSelectProps {
  courier: Pick<Courier, 'id' | 'status'>
  label: string
}

/** Sends a chosen status at once, but shows the stored one until the server has accepted the change. */
export function CourierStatusSelect({ courier: { id, status }, label }: CourierStatusSelectProps) {
  /** The user's last choice, which may still be missing in `courier`. */
  const last = useRef<number>(undefined)
  const change = useWrite({
    async send(chosen: number) {
      const { status: now } = await couriersApi.getCourierById(id)
      // The status also decides whether the courier may sign in.
      if (now !== last.current) checkSeen(status, now)
      last.current = chosen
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
