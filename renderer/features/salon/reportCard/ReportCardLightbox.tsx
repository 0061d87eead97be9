import { X } from 'lucide-react'
import { IconButton } from '@/ui/Button'
import { DialogLayer } from '@/ui/DialogLayer'
import { isVideoMediaKey } from './media'

interface ReportCardLightboxProps {
  address: string
  onClose: () => void
}

/** One medium over the whole window. */
export const ReportCardLightbox = ({ address, onClose }: ReportCardLightboxProps) => (
  <DialogLayer level={70} isDark onKey={key => key === 'Escape' && onClose()} onBackdropClick={onClose}>
    <div role="dialog" aria-modal="true" aria-label="Gorsel" className="relative">
      {isVideoMediaKey(address) ? (
        // biome-ignore lint/a11y/useMediaCaption: nobody wrote captions for a video of the salon
        <video src={address} controls autoPlay className="max-h-[85vh] max-w-[85vw]" />
      ) : (
        <img src={address} alt="Gorsel" className="max-h-[85vh] max-w-[85vw] object-contain" />
      )}
    </div>
    <IconButton
      icon={X}
      label="Kapat"
      className="absolute top-4 right-4 text-on-tone hover:bg-on-tone/20 hover:text-on-tone"
      onClick={onClose}
    />
  </DialogLayer>
)
