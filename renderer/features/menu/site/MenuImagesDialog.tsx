/*
 * Puts the picture card into a dialog, under a text that says where else the pictures can be
 * edited. That text depends on whether a business is being set up. The card takes no props: it
 * loads, locks and saves by itself.
 */
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { Modal } from '@/ui/Modal'
import { MenuImagesCard } from './MenuImagesCard'

export function MenuImagesDialog({ onClose }: { onClose: () => void }) {
  const isSetup = useTenantSetupContext() !== null
  return (
    <Modal title="Menü Görselleri" size="3xl" onClose={onClose}>
      <p className="mb-4 text-muted">
        {isSetup ? (
          <>
            Kapak ve arka plan görselleri işletmenin QR menüsünde kullanılır; <strong>QR Menü Şablonu</strong>{' '}
            bölümünden de düzenlenebilir.
          </>
        ) : (
          <>
            Bu bölümün birincil yeri <strong>QR Menü</strong> sayfasıdır. Kapak görseli aynı zamanda bu sayfadaki{' '}
            <strong>PDF İndir</strong> / <strong>Baskı Görseli</strong> çıktısının kapak sayfasında kullanıldığı için
            buradan da düzenlenebilir.
          </>
        )}
      </p>
      <MenuImagesCard />
    </Modal>
  )
}
