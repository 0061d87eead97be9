import { useState } from 'react'
import { Button } from '../Button'
import { ConfirmDialog, ConfirmModal } from '../ConfirmDialog'
import { FormField } from '../FormField'
import { DialogActions, Modal } from '../Modal'
import { TextInput } from '../TextInput'
import { Example, Section } from './Example'

export function DialogExamples() {
  const [open, setOpen] = useState<string[]>([])
  const show = (name: string) => () => setOpen([...open, name])
  const close = () => setOpen(open.slice(0, -1))
  return (
    <Section title="Pencereler">
      <Example name="Modal, ConfirmDialog, ConfirmModal" wide>
        <div className="flex flex-wrap gap-3">
          <Button look="secondary" onClick={show('modal')}>
            Modal
          </Button>
          <Button look="secondary" onClick={show('confirm')}>
            ConfirmDialog
          </Button>
          <Button look="secondary" onClick={show('confirm-modal')}>
            ConfirmModal
          </Button>
        </div>
        <Modal isOpen={open.includes('modal')} onClose={close} title="Yeni Müşteri">
          <FormField label="Ad Soyad" required>
            <TextInput />
          </FormField>
          <DialogActions>
            <Button look="secondary" onClick={close}>
              Vazgeç
            </Button>
            <Button look="danger" onClick={show('confirm')}>
              Sil
            </Button>
          </DialogActions>
        </Modal>
        <ConfirmDialog
          isOpen={open.includes('confirm')}
          onClose={close}
          onConfirm={close}
          title="Müşteri silinsin mi?"
          message="Işıl Çağlayan silinecek. Bu işlem geri alınamaz."
          confirmText="Sil"
        />
        <ConfirmModal
          isOpen={open.includes('confirm-modal')}
          onClose={close}
          onConfirm={close}
          title="Katalogu Sil"
          message="Bu katalogu silmek istediğinize emin misiniz?"
          confirmText="Sil"
        />
      </Example>
    </Section>
  )
}
