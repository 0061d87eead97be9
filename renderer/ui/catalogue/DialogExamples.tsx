/*
 * Opens each dialog component from a button, alone or on top of another. One array holds the names
 * of the open dialogs in the order of opening: `show` appends a name, and `close` drops the last
 * one, whichever dialog calls it. Confirming and submitting change no data and only close the
 * dialog.
 */
import { useState } from 'react'
import { Button } from '../Button'
import { ConfirmDialog } from '../ConfirmDialog'
import { ConfirmModal } from '../ConfirmModal'
import { ConfirmWrite } from '../ConfirmWrite'
import { DocumentPdfDialog } from '../DocumentPdfDialog'
import { FormField } from '../FormField'
import { DialogActions, Modal } from '../Modal'
import { RecordDialog } from '../RecordDialog'
import { TextInput } from '../TextInput'
import { Example, Section } from './Example'

/**
 * `ConfirmWrite` and `RecordDialog` get no open flag, so they are mounted only while their name is
 * in the array, and lose their state on closing. The other dialogs stay mounted and follow a flag.
 * `ConfirmWrite` gets a `send` that rejects after one second, which leads to its failure message.
 */
export function DialogExamples() {
  // An array rather than one name, because "Sil" in the modal opens the confirmation over it:
  // `['modal']` becomes `['modal', 'confirm']`, and closing brings back `['modal']`.
  const [open, setOpen] = useState<string[]>([])
  // Returns the click handler instead of opening at once, so it can be called during rendering. It
  // builds a new array, since React skips an update that passes the same one.
  const show = (name: string) => () => setOpen([...open, name])
  // Right only for the topmost dialog, as it doesn't know who called. It reads `open` as of the
  // last render, so two calls before the next render remove one name, not two. An empty array
  // stays empty.
  const close = () => setOpen(open.slice(0, -1))
  return (
    <Section title="Pencereler">
      <Example name="Modal, ConfirmDialog, ConfirmWrite, ConfirmModal, RecordDialog, DocumentPdfDialog" wide>
        <div className="flex flex-wrap gap-3">
          <Button look="secondary" onClick={show('modal')}>
            Modal
          </Button>
          <Button look="secondary" onClick={show('confirm')}>
            ConfirmDialog
          </Button>
          <Button look="secondary" onClick={show('confirm-write')}>
            ConfirmWrite
          </Button>
          <Button look="secondary" onClick={show('confirm-modal')}>
            ConfirmModal
          </Button>
          <Button look="secondary" onClick={show('record')}>
            RecordDialog
          </Button>
          <Button look="secondary" onClick={show('pdf')}>
            DocumentPdfDialog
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
        {open.includes('confirm-write') && (
          <ConfirmWrite
            title="Müşteri silinsin mi?"
            message="Işıl Çağlayan silinecek. Sunucu bunu reddedecek."
            send={() => new Promise((_, reject) => setTimeout(reject, 1000))}
            changes={[]}
            failed="Müşteri silinemedi"
            onClose={close}
          />
        )}
        {open.includes('record') && (
          <RecordDialog
            onClose={close}
            onSubmit={close}
            title="Uzun form"
            subtitle="Işıl Çağlayan"
            size="2xl"
            error="Sunucu kaydı kabul etmedi."
          >
            <div className="grid gap-4 cw-sm:grid-cols-2">
              {Array.from({ length: 24 }, (_, index) => (
                <FormField key={index} label={`Alan ${index + 1}`}>
                  <TextInput />
                </FormField>
              ))}
            </div>
          </RecordDialog>
        )}
        <DocumentPdfDialog
          open={open.includes('pdf')}
          documentLabel="Fatura"
          fallbackFileName="FTR-2026-0042.pdf"
          fetchPdf={async () => ({ data: new Blob(['%PDF']), headers: {} })}
          onClose={close}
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
