import { qrPictureAddress } from './qrPicture'

interface QrCodeProps {
  /** What a scanner reads. */
  value: string
  /** What it leads to, for those who can't see it. */
  label: string
  widthPx?: number
}

export const QrCode = ({ value, label, widthPx = 200 }: QrCodeProps) => (
  <img src={qrPictureAddress(value, { widthPx })} alt={label} width={widthPx} height={widthPx} />
)
