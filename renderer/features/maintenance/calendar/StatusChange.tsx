import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { maintenanceApi, maintenanceAppointmentQuery } from '@/services/api/maintenance'
import { MaintenanceAppointmentStatus as Status } from '@/services/enums/maintenance'
import { Button } from '@/ui/Button'
import { factsIn } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import { maintenanceErrorText } from '../errorText'
import { textOrNone } from '../texts'
import { WriteFailure } from '../WriteFailure'

export type FinalStatus = Exclude<Status, Status.Planned>

const CHANGES = {
  [Status.Completed]: {
    question: 'Randevuyu tamamla — yapılan işler yukarıdaki listeyle birlikte kaydedilir.',
    done: 'Randevu tamamlandı',
  },
  [Status.Cancelled]: { question: 'Randevuyu iptal et', done: 'Randevu iptal edildi' },
  [Status.NoAccess]: {
    question: 'Müşteriye/ekipmana ulaşılamadı olarak işaretle',
    done: 'Randevu ulaşılamadı olarak işaretlendi',
  },
} satisfies Record<FinalStatus, { question: string; done: string }>

interface StatusChangeProps {
  id: string
  status: FinalStatus
  /** Stores the work that was done. An appointment is completed only after that. */
  sendJobs: () => Promise<void>
  onClose: () => void
}

/** Asks before an appointment ends for good. */
export function StatusChange({ id, status, sendJobs, onClose }: StatusChangeProps) {
  const { question, done } = CHANGES[status]
  const [note, setNote] = useState('')
  const client = useQueryClient()
  const query = maintenanceAppointmentQuery(id)
  const change = useWrite({
    async send(notes: string | undefined) {
      // Stores the work only if the visit, which `seen` has just fetched, is still planned. If a colleague has
      // completed it, the server refuses only the new status, and would bill this work with the colleague's.
      const now = await client.ensureQueryData(query)
      if (status === Status.Completed && now.status === Status.Planned) await sendJobs()
      await maintenanceApi.updateAppointmentStatus(id, { status, notes })
    },
    seen: factsIn(query, ({ scheduledDate, startTime, notes }) => [scheduledDate, startTime, notes]),
    changes: ['equipment'],
    done,
    failed: 'Durum güncellenemedi',
    errorText: maintenanceErrorText,
    onClose,
  })
  return (
    <>
      <div className="w-full space-y-2">
        <p className="font-medium">{question}</p>
        <TextInput
          aria-label="Not"
          placeholder="Not (opsiyonel)"
          value={note}
          onChange={event => setNote(event.target.value)}
        />
        <WriteFailure of={change} title={question} />
      </div>
      <Button look="secondary" disabled={change.isPending} onClick={onClose}>
        Vazgeç
      </Button>
      <Button
        look={status === Status.Cancelled ? 'danger' : 'primary'}
        busy={change.isPending && 'Kaydediliyor...'}
        onClick={() => change.run(textOrNone(note))}
      >
        Onayla
      </Button>
    </>
  )
}
