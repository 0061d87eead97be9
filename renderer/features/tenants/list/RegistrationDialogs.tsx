import { useState } from 'react'
import { type SalonRegistration, salonRegistrationsApi } from '@/services/api/tenants'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { DialogActions, Modal } from '@/ui/Modal'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import { appliedAt, ownerOf, placeOf } from './RegistrationTable'

export interface OpenRegistration {
  what: 'detail' | 'approve' | 'reject'
  registration: SalonRegistration
}

interface DialogProps {
  registration: SalonRegistration
  onClose: () => void
}

interface RegistrationDialogsProps extends OpenRegistration, DialogProps {
  onNext: (what: OpenRegistration['what']) => void
}

export function RegistrationDialogs({ what, onNext, ...dialog }: RegistrationDialogsProps) {
  if (what === 'approve') return <ApproveDialog {...dialog} />
  if (what === 'reject') return <RejectDialog {...dialog} />
  return <RegistrationDetail {...dialog} onNext={onNext} />
}

function RegistrationDetail({ registration, onNext, onClose }: DialogProps & Pick<RegistrationDialogsProps, 'onNext'>) {
  return (
    <Modal title="Basvuru Detayi" size="2xl" onClose={onClose}>
      <section className="mb-6">
        <h3 className="mb-1 font-semibold">İşletme Bilgileri</h3>
        <KeyValueRow label="İşletme Adı" value={registration.salonName} />
        <KeyValueRow label="Şehir / İlçe" value={placeOf(registration)} />
        <KeyValueRow
          label="Adres"
          value={
            <>
              {registration.address}
              {registration.addressDescription && (
                <span className="block text-muted text-sm">{registration.addressDescription}</span>
              )}
            </>
          }
        />
        <KeyValueRow label="İletişim Email" value={registration.contactEmail} />
        <KeyValueRow label="Iletisim Telefon" value={registration.contactPhone} />
      </section>
      <section>
        <h3 className="mb-1 font-semibold">İşletme Sahibi Bilgileri</h3>
        <KeyValueRow label="Ad Soyad" value={ownerOf(registration)} />
        <KeyValueRow label="Email" value={registration.ownerEmail} />
        <KeyValueRow label="Telefon" value={registration.ownerPhone} />
        <KeyValueRow label="Basvuru Tarihi" value={appliedAt(registration)} />
      </section>
      <DialogActions>
        <Button look="danger" onClick={() => onNext('reject')}>
          Reddet
        </Button>
        <Button onClick={() => onNext('approve')}>Onayla</Button>
      </DialogActions>
    </Modal>
  )
}

function ApproveDialog({ registration, onClose }: DialogProps) {
  const approve = useWrite<void, unknown>({
    send: (_, { idempotencyKey }) => salonRegistrationsApi.approve(registration.id, idempotencyKey),
    changes: ['businesses'],
    done: 'İşletme basariyla onaylandi',
    failed: 'Onaylama sirasinda hata olustu',
    onClose,
  })
  return (
    <RecordDialog
      title="İşletmeyi Onayla"
      size="sm"
      onSubmit={() => approve.run()}
      save={approve}
      submitLabel="Onayla"
      savingLabel="Onaylaniyor..."
      cancelLabel="Iptal"
      onClose={onClose}
    >
      <p className="font-medium">{registration.salonName}</p>
      <p className="text-muted">Bu işletme onaylanacak ve sisteme eklenecek.</p>
    </RecordDialog>
  )
}

function RejectDialog({ registration, onClose }: DialogProps) {
  const [reason, setReason] = useState('')
  const reject = useWrite({
    send: (text: string, { idempotencyKey }) => salonRegistrationsApi.reject(registration.id, text, idempotencyKey),
    changes: ['businesses'],
    done: 'Basvuru reddedildi',
    failed: 'Reddetme sirasinda hata olustu',
    onClose,
  })
  return (
    <RecordDialog
      title="Basvuruyu Reddet"
      size="sm"
      onSubmit={() => reject.run(reason.trim())}
      save={reject}
      canSubmit={reason.trim() !== ''}
      submitLabel="Reddet"
      submitLook="danger"
      savingLabel="Reddediliyor..."
      cancelLabel="Iptal"
      onClose={onClose}
    >
      <p className="font-medium">{registration.salonName}</p>
      <p className="mb-4 text-muted">Bu basvuru reddedilecek.</p>
      <FormField label="Red Sebebi" required hint="Bu mesaj basvuru sahibine iletilecektir.">
        <TextArea
          rows={3}
          placeholder="Basvurunun neden reddedildigini belirtin..."
          value={reason}
          onChange={event => setReason(event.target.value)}
        />
      </FormField>
    </RecordDialog>
  )
}
