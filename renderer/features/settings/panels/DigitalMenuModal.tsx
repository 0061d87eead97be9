/*
 * Shows the links to the public menu as soon as the settings contain its address; until then, or
 * if there is none, the window holds just the introductory sentence.
 */
import { useMenuSiteSettings } from '@/features/menu/menuSite'
import { useAuthStore } from '@/services/session'
import { MenuLinks } from '@/shell/MenuLinks'
import { Modal } from '@/ui/Modal'

/** The public menu, to be put on the tables and to be shared. */
export function DigitalMenuModal({ onClose }: { onClose: () => void }) {
  const { data } = useMenuSiteSettings()
  // Without a tenant in the session the name is undefined.
  const businessName = useAuthStore(({ tenant }) => tenant?.name)
  return (
    <Modal title="Dijital Menü" size="2xl" onClose={onClose}>
      <p className="mb-4 text-faint">Müşterileriniz QR kodu okutarak menünüzü görüntüleyebilir</p>
      {data?.menuUrl && (
        <MenuLinks menuUrl={data.menuUrl} menuShortUrl={data.menuShortUrl} businessName={businessName} />
      )}
    </Modal>
  )
}
