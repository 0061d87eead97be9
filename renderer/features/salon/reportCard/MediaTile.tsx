import { Play } from 'lucide-react'
import { isVideoMediaKey } from './media'

interface MediaTileProps {
  address: string
  /** Alternative text of a picture. */
  name: string
}

/** A picture, or the first moment of a video. It fills its box. */
export const MediaTile = ({ address, name }: MediaTileProps) =>
  isVideoMediaKey(address) ? (
    <span className="relative block size-full">
      <video src={address} muted preload="metadata" aria-label="Video" className="size-full object-cover" />
      <Play size={24} aria-hidden className="absolute inset-0 m-auto rounded-full bg-backdrop p-1 text-on-tone" />
    </span>
  ) : (
    <img src={address} alt={name} className="size-full object-cover" />
  )
