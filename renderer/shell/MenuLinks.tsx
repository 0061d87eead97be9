/*
 * Shows a menu's address as a QR code that can be saved, next to fields for sharing the full and
 * the short link. The code on the screen, the saved file and the first field all use `menuUrl`, so
 * they lead to the same place. The short link only goes to its own field.
 */
import { Download, Link } from 'lucide-react'
import { Button } from '@/ui/Button'
import { QrCode } from '@/ui/QrCode'
import { saveQrSvg } from '@/ui/qrPicture'
import { ShareLinkField } from '@/ui/ShareLinkField'

interface MenuLinksProps {
  menuUrl: string
  /**
   * Handed on as it is, so `ShareLinkField` has to cope with null and undefined.
   */
  menuShortUrl?: string | null
  businessName?: string | null
}

/** The public menu as a code for the tables and as links to send. */
export function MenuLinks({ menuUrl, menuShortUrl, businessName }: MenuLinksProps) {
  // With the name "Kafe" the text is "Kafe dijital menüsü:"; null, undefined and an empty name
  // give the general text.
  const shareText = businessName ? `${businessName} dijital menüsü:` : 'Dijital menümüz:'
  return (
    <div className="grid items-start gap-6 cw-sm:grid-cols-[auto_minmax(0,1fr)]">
      <div className="flex flex-col items-center gap-3">
        <div className="overflow-hidden rounded-md border border-line">
          <QrCode value={menuUrl} label="Menü linkinin QR kodu" widthPx={176} />
        </div>
        <Button look="secondary" icon={Download} onClick={() => saveQrSvg(menuUrl, 'menu-qr.svg')}>
          QR İndir
        </Button>
      </div>
      <div className="space-y-3">
        <h3 className="flex items-center gap-2 font-semibold">
          <Link size={16} aria-hidden /> Menü Linkleri
        </h3>
        <ShareLinkField label="Menü Linki" url={menuUrl} shareText={shareText} />
        <ShareLinkField label="Kısa Menü Linki (Instagram için ideal)" url={menuShortUrl} shareText={shareText} />
        <p className="text-faint text-sm">
          QR kodu masalarınıza yerleştirerek veya linki paylaşarak müşterilerinizin menünüzü görüntülemesini
          sağlayabilirsiniz.
        </p>
      </div>
    </div>
  )
}
