/*
 * Shows a business its digital menu link with the QR code, followed by the cards for menu images
 * and template. The settings query drives the upper part: a loader until the first fetch has
 * ended, then the links, or a replacement with a retry button. The two cards below appear whether
 * or not there is a link.
 */
import { Link } from 'lucide-react'
import { useAuthStore } from '@/services/session'
import { MenuLinks } from '@/shell/MenuLinks'
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { EmptyState } from '@/ui/EmptyState'
import { ErrorState } from '@/ui/ErrorState'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { useMenuSiteSettings } from './menuSite'
import { MenuImagesCard } from './site/MenuImagesCard'
import { MenuTemplatePicker } from './site/MenuTemplatePicker'

export default function QrMenuPage() {
  // Null outside tenant setup. In setup its tenant name takes precedence over the name from the
  // session, both in the subtitle and for the links.
  const setup = useTenantSetupContext()
  const ownName = useAuthStore(({ tenant }) => tenant?.name)
  const settings = useMenuSiteSettings()
  // Not `isPending`, which is true again while the cards below retry after a failure: they would remount forever.
  if (!settings.isFetched) return <PageLoader />
  // After a failed first fetch `data` is undefined, and the empty object keeps the destructuring
  // from throwing. The short link may be missing; the slug and the full link may not.
  const { publicSlug, menuUrl, menuShortUrl } = settings.data ?? {}
  return (
    <>
      <PageHeader
        title="QR Menü"
        subtitle={
          setup
            ? `${setup.tenantName} müşterileri QR kodu okutarak menüyü görüntüleyebilir`
            : 'Müşterileriniz QR kodu okutarak menünüzü görüntüleyebilir'
        }
      />
      <div className="space-y-6">
        {publicSlug && menuUrl ? (
          <Panel title="Dijital Menü" note="QR kodu masalarınıza yerleştirin veya linki paylaşın">
            <MenuLinks menuUrl={menuUrl} menuShortUrl={menuShortUrl} businessName={setup?.tenantName ?? ownName} />
          </Panel>
        ) : (
          <MissingLink hasFailed={settings.data === undefined} onRetry={settings.refetch} />
        )}
        <MenuImagesCard />
        <MenuTemplatePicker />
      </div>
    </>
  )
}

/**
 * Tells two cases apart: no settings at all is shown as a failed load, settings without a slug or
 * link as a link that is still to be created. Both retry with the same refetch.
 */
const MissingLink = ({ hasFailed, onRetry }: { hasFailed: boolean; onRetry: () => void }) =>
  hasFailed ? (
    <ErrorState
      title="Menü bilgileri yüklenemedi"
      message="Bağlantı kurulamadı. Lütfen tekrar deneyin."
      onRetry={onRetry}
    />
  ) : (
    <EmptyState
      icon={Link}
      title="Menü linki henüz oluşturulmadı"
      description="Menü linkiniz hazırlanıyor. Birkaç saniye sonra tekrar deneyin."
      action={{ label: 'Tekrar Dene', onClick: onRetry }}
    />
  )
