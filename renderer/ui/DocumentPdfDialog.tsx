/*
 * Asks whether a document's PDF should include product images, fetches it with that choice and
 * hands the result to `saveServerFile`. The outer component mounts the inner one only while `open`
 * is true, so each opening starts with the box unticked and nothing busy. A successful download
 * closes the dialog; a failed one leaves it open with the choice kept for another try.
 */
import { FileDown } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { saveServerFile } from '@/utils/files'
import { Button } from './Button'
import { Checkbox } from './Checkbox'
import { DialogActions, Modal } from './Modal'
import { showFailure } from './showFailure'

interface DocumentPdfDialogProps {
  open: boolean
  /** "Fatura", "Sipariş" … */
  documentLabel: string
  fetchPdf: (includeImages: boolean) => Promise<{ data: Blob; headers: unknown }>
  /** Used if the server's answer has no file name. */
  fallbackFileName: string
  onClose: () => void
}

/** Saves the PDF that the server makes of a document. */
export const DocumentPdfDialog = ({ open, ...dialog }: DocumentPdfDialogProps) => open && <OpenPdfDialog {...dialog} />

function OpenPdfDialog({ documentLabel, fetchPdf, fallbackFileName, onClose }: Omit<DocumentPdfDialogProps, 'open'>) {
  const [withImages, setWithImages] = useState(false)
  const [isBusy, setBusy] = useState(false)

  const download = async () => {
    setBusy(true)
    try {
      saveServerFile(await fetchPdf(withImages), fallbackFileName)
      toast.success('PDF indirildi')
      onClose()
    } catch (error) {
      showFailure(error, 'PDF oluşturulamadı')
    }
    // Runs after a failure too, because the catch doesn't rethrow. Without it the cancel button
    // would stay disabled.
    setBusy(false)
  }

  // Ignores the modal's own closing while the PDF is being made. Otherwise the download would run
  // on and call `onClose` for a dialog that is already gone.
  const close = () => isBusy || onClose()
  return (
    <Modal onClose={close} title={`${documentLabel} PDF Çıktısı`}>
      <p className="mb-3">PDF çıktısına ürün görselleri eklensin mi?</p>
      <Checkbox
        checked={withImages}
        hint="Her satıra ürünün ilk görseli kolon olarak eklenir."
        className={`rounded-md border p-3 ${withImages ? 'border-accent bg-accent-soft' : 'border-line'}`}
        onChange={event => setWithImages(event.target.checked)}
      >
        Ürün görsellerini ekle
      </Checkbox>
      <DialogActions>
        <Button look="secondary" disabled={isBusy} onClick={onClose}>
          İptal
        </Button>
        <Button icon={FileDown} busy={isBusy && 'Oluşturuluyor…'} onClick={download}>
          PDF İndir
        </Button>
      </DialogActions>
    </Modal>
  )
}
