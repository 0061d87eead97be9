import { qrPictureAddress } from './qrPicture'

interface QrCodeProps {
  /** The text that a scanner reads. */
  value: string
  /** Names the code's target for screen readers. */
  label: string
  widthPx?: number
}

export const QrCode = ({ value, label, widthPx = 200 }: QrCodeProps) => (
  <img src={qrPictureAddress(value, widthPx)} alt={label} width={widthPx} height={widthPx} />
)
