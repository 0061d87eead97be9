import { Copy, Download } from 'lucide-react'
import { Button, IconButton } from '@/ui/Button'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { QrCode } from '@/ui/QrCode'
import { saveQrPng } from '@/ui/qrPicture'
import { copyLink } from './copyLink'
import { safeFileName } from './qrSheet'

interface QrLinkModalProps {
  /** Of the dialog. */
  title: string
  /** Name of the table or brand that the code belongs to. */
  name: string
  place?: string
  hint: string
  url: string
  /** How the picture's file name begins: "masa-qr". */
  filePrefix: string
  onClose: () => void
}

/** The code that guests scan, to show, copy and save. */
export const QrLinkModal = ({ title, name, place, hint, url, filePrefix, onClose }: QrLinkModalProps) => (
  <Modal title={title} onClose={onClose}>
    <div className="flex flex-col items-center gap-3 text-center">
      <div>
        <h3 className="font-semibold text-xl wrap-anywhere">{name}</h3>
        {place && <p className="text-muted">{place}</p>}
      </div>
      <QrCode value={url} label={`${name} QR kodu`} />
      <p className="text-muted">{hint}</p>
      <div className="flex w-full items-center gap-2 rounded-md bg-sunken px-3 py-2">
        <span className="min-w-0 flex-1 truncate text-left font-mono text-sm" title={url}>
          {url}
        </span>
        <IconButton icon={Copy} label="QR bağlantısını kopyala" onClick={() => copyLink(url)} />
      </div>
    </div>
    <DialogActions>
      <CloseButton onClose={onClose} />
      <Button icon={Download} onClick={() => saveQrPng(url, `${filePrefix}-${safeFileName(name)}.png`)}>
        QR İndir
      </Button>
    </DialogActions>
  </Modal>
)
