import { type QrLook, qrPictureAddress } from './qrPicture'

interface QrCodeProps extends QrLook {
  /** What a scanner reads. */
  value: string
  /** What it leads to, for those who can't see it. */
  label: string
}

export const QrCode = ({ value, label, widthPx = 200, quietZone }: QrCodeProps) => (
  <img src={qrPictureAddress(value, { widthPx, quietZone })} alt={label} width={widthPx} height={widthPx} />
)
